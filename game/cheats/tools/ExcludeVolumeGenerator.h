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

/// Where no camera ever is: whoever works out ahead what can be seen from where leaves it out.
class ExcludeVolume : public Component {
public:
    Vector3 volumeSize{1};  // m
    DESCRIBED(ExcludeVolume)
};

/// Fills buildings with volumes in which nothing can be seen.
class ExcludeVolumeGenerator : public Component {
public:
    static constexpr const char* ExcludeVolumeName = "GeneratedExcludeVolume";

    void VolumesGenerationInBuildings();  // in each child
    void VolumesGenerationInCurrentBuilding();
    void RemoveVolumes();  // those that this one made
    void RemoveAll();      // those of all generators

    int depthForVolumes = 1;  // layers, upwards
    int rowsForVolumes = 1;
    int columnsForVolumes = 1;

private:
    void Generate(const Renderer& mesh);
    std::vector<Ref<SceneObject>> excludeVolumes;
    DESCRIBED(ExcludeVolumeGenerator)
};

}  // namespace game
