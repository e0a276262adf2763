#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {
class Renderer;
class SceneObject;
}  // namespace engine

namespace game {
using namespace engine;

/// A place where the camera can never be, so precomputed visibility can leave it out.
class ExcludeVolume : public Component {
public:
    Vector3 volumeSize{1};  // m
    DESCRIBED(ExcludeVolume)
};

/// Fills buildings with volumes from which nothing can be seen.
class ExcludeVolumeGenerator : public Component {
public:
    static constexpr const char* ExcludeVolumeName = "GeneratedExcludeVolume";

    void VolumesGenerationInBuildings();  // in each child
    void VolumesGenerationInCurrentBuilding();
    void RemoveVolumes();  // those made by this one
    void RemoveAll();      // those made by any generator

    int depthForVolumes = 1;  // layers, upwards
    int rowsForVolumes = 1;
    int columnsForVolumes = 1;

private:
    void Generate(const Renderer& mesh);
    std::vector<Ref<SceneObject>> excludeVolumes;
    DESCRIBED(ExcludeVolumeGenerator)
};

}  // namespace game
