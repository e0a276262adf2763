#include "game/cheats/tools/SearchVolumeGizmo.h"

#include <array>

#include "engine/base/Geometry.h"
#include "engine/render/DebugDraw.h"
#include "engine/render/Mesh.h"
#include "engine/scene/SceneObject.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/skills/search/MeshScanVolume.h"
#include "game/units/skills/search/SearchUnitConfig.h"
#include "game/units/skills/search/TargetsSearchConfig.h"
#include "game/units/skills/search/VolumeScanners.h"

namespace game {
namespace {

constexpr Color Found{0, 1, 0, 1}, Missed{1, 0, 0, 1};
constexpr float TargetSize = 0.5f;  // m

}  // namespace

DESCRIBE(SearchVolumeGizmo, searchConfig, target, VolumeColor)

void SearchVolumeGizmo::Construct(IConfigProviderService* configProviderService) {
    _targetsSearchConfig = configProviderService->Get<TargetsSearchConfig>();
}

void SearchVolumeGizmo::OnUpdate() {
    auto* unit = Object().GetInParents<IUnit>();
    if (!DebugDraw::IsOn() || searchConfig == nullptr || unit == nullptr) return;
    if (searchConfig->scanMethod == VolumeScanMethod::Angle) {
        DrawAngleVolume(*unit);
    } else {
        DrawMeshVolumes(*unit);
    }
}

void SearchVolumeGizmo::DrawMeshVolumes(const IUnit& unit) const {
    const MeshScanVolumeConfig& config = searchConfig->MeshScanVolumeConfig;
    const Transform& body = *unit.Body()->Transform();
    const Mesh volume = MeshScanVolumeExtensions::GetSearchVolumeMesh(config);
    bool isFound = false;
    for (SearchDirection direction :
         {SearchDirection::Forward, SearchDirection::Backward, SearchDirection::Left, SearchDirection::Right}) {
        if ((static_cast<int>(config.direction) & static_cast<int>(direction)) == 0) continue;
        Mesh placed = volume;
        MeshScanVolumeExtensions::RotateMeshVertex(
            placed, LookRotation(MeshScanVolumeExtensions::DetDirection(body, direction), body.Up()),
            unit.Body()->ColliderCenter());
        DebugDraw::Wire(placed, Vector3{0}, Quaternion{1, 0, 0, 0}, Vector3{1}, VolumeColor);
        if (isFound || (!unitTarget && !target)) continue;
        const Vector3 point = unitTarget ? unitTarget->Body()->ColliderCenter() : target->Position();
        isFound = MeshScanVolumeExtensions::IsPointInVolume(placed, point);
        DebugDraw::Sphere(point, TargetSize, isFound ? Found : Missed);
    }
}

void SearchVolumeGizmo::DrawAngleVolume(IUnit& unit) const {
    const AngleScanVolumeConfig& config = searchConfig->AngleScanVolumeConfig;
    constexpr int Steps = 36;
    const auto edge = [&](float yaw, float pitch) {
        const Vector3 way =
            GetTransform().Rotation() * FromEuler({pitch, yaw, 0}) * Vector3{0, 0, config.lookBehind ? -1.0f : 1.0f};
        const Vector3 middle = unit.Body()->ColliderCenter();
        return std::array{middle + way * config.availableDistance.x, middle + way * config.availableDistance.y};
    };
    const auto sweep = [&](float span, auto at) {
        for (const float side : {1.0f, -1.0f}) {
            auto last = at(span, side);
            for (int i = 1; i < Steps; ++i) {
                const auto next = at(span - 2 * span * static_cast<float>(i) / Steps, side);
                DebugDraw::Line(last[0], next[0], VolumeColor);
                DebugDraw::Line(last[1], next[1], VolumeColor);
                DebugDraw::Line(next[0], next[1], VolumeColor);
                last = next;
            }
        }
    };
    const float wide = config.horizontalViewAngle, high = config.verticalViewAngle;
    sweep(wide, [&](float yaw, float side) { return edge(yaw, side * high); });
    sweep(high, [&](float pitch, float side) { return edge(side * wide, pitch); });

    IUnit* wanted = unitTarget ? unitTarget.Get() : target ? target->Object().Get<IUnit>() : nullptr;
    if (wanted == nullptr) return;
    AngleVolumeScanner scanner(_targetsSearchConfig, config);
    IUnit* const targets[] = {wanted};
    DebugDraw::Sphere(wanted->Body()->ColliderCenter(), TargetSize,
                      scanner.GetTargets(&unit, targets).empty() ? Missed : Found);
}

}  // namespace game
