#include <algorithm>
#include <cctype>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "game/cheats/tools/ExcludeVolumeGenerator.h"

namespace game {

DESCRIBE(ExcludeVolume, volumeSize)
DESCRIBE(ExcludeVolumeGenerator, depthForVolumes, rowsForVolumes, columnsForVolumes)

namespace {

bool IsWall(const Renderer& renderer) {
    std::string name = renderer.Object().Name();
    std::ranges::transform(name, name.begin(), [](unsigned char c) { return static_cast<char>(std::tolower(c)); });
    return name.find("wall") != std::string::npos;
}

/// The building's own mesh, or that of the first wall found below it.
Renderer* MeshOf(const SceneObject& building) {
    if (auto* own = building.Get<Renderer>()) return own;
    const std::vector<Renderer*> all = building.GetAllInChildren<Renderer>(true);
    const auto wall = std::ranges::find_if(all, [](const Renderer* renderer) { return IsWall(*renderer); });
    return wall == all.end() ? nullptr : *wall;
}

}  // namespace

void ExcludeVolumeGenerator::VolumesGenerationInBuildings() {
    for (int i = 0; i < GetTransform().ChildCount(); ++i) {
        if (const Renderer* mesh = MeshOf(GetTransform().Child(i)->Object())) Generate(*mesh);
    }
}
void ExcludeVolumeGenerator::VolumesGenerationInCurrentBuilding() {
    if (const Renderer* mesh = MeshOf(Object())) Generate(*mesh);
}

void ExcludeVolumeGenerator::Generate(const Renderer& mesh) {
    const Bounds bounds = mesh.WorldBounds();
    const Vector3 low = bounds.Min;
    const Vector3 cell = bounds.Size() / Vector3{std::max(rowsForVolumes, 1), std::max(depthForVolumes, 1),
                                                 std::max(columnsForVolumes, 1)};
    for (int column = 0; column < columnsForVolumes; ++column) {
        for (int row = 0; row < rowsForVolumes; ++row) {
            for (int layer = 0; layer < depthForVolumes; ++layer) {
                SceneObject* object = SceneObject::Create(ExcludeVolumeName, &mesh.GetTransform());
                object->Add<ExcludeVolume>()->volumeSize = cell;
                object->GetTransform().SetPose(low + cell * (Vector3{row, layer, column} + 0.5f), {1, 0, 0, 0});
                excludeVolumes.emplace_back(object);
            }
        }
    }
}

void ExcludeVolumeGenerator::RemoveVolumes() {
    for (const Ref<SceneObject>& volume : std::exchange(excludeVolumes, {})) {
        if (volume) volume->DestroyNow();
    }
}
void ExcludeVolumeGenerator::RemoveAll() {
    for (const ExcludeVolume* volume : Scene::FindAll<ExcludeVolume>(true)) {
        if (volume->Object().Name().find(ExcludeVolumeName) != std::string::npos) volume->Object().DestroyNow();
    }
    excludeVolumes.clear();
}

}  // namespace game
