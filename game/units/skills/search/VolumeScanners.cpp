#include "game/units/skills/search/VolumeScanners.h"

#include <algorithm>
#include <limits>

#include "engine/base/Geometry.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Transform.h"
#include "game/common/CameraUtility.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/controls/IUnitInput.h"
#include "game/units/skills/search/MeshScanVolume.h"
#include "game/units/skills/search/SearchUnitConfig.h"
#include "game/units/skills/search/TargetsSearchConfig.h"

namespace game {
namespace {

Vector3 MiddleOf(const IUnit* unit) {
    return unit->Body()->Transform()->Position() + Vector3{0, unit->Body()->Height() * 0.5f, 0};
}

Vector3 Level(Vector3 v) { return {v.x, 0, v.z}; }
float HorizontalAngle(Vector3 v, Vector3 forward) { return Angle(Level(forward), Level(Normalized(v))); }
/// The difference in pitch, ignoring the heading.
float VerticalAngle(Vector3 v, Vector3 forward) {
    v = Normalized(v);
    return Angle(forward, FromToRotation(Level(v), Level(forward)) * v);
}

}  // namespace

std::unique_ptr<IVolumeScanner> IVolumeScanner::Make(const SearchUnitConfig& config,
                                                     const TargetsSearchConfig* ranking) {
    if (config.CustomSearchConfig != nullptr) ranking = config.CustomSearchConfig;
    if (config.AngleScanVolumePreset != nullptr) {
        return std::make_unique<AngleVolumeScanner>(ranking, config.AngleScanVolumePreset->VolumeConfig);
    }
    if (config.scanMethod == VolumeScanMethod::Angle) {
        return std::make_unique<AngleVolumeScanner>(ranking, config.AngleScanVolumeConfig);
    }
    return std::make_unique<MeshVolumeScanner>(config.MeshScanVolumeConfig);
}

// ---- a sector

Vector3 AngleVolumeScanner::Forward(IUnit* searcher) const {
    const Camera* camera = CameraUtility::Main();
    switch (_targetsSearchConfig->ForwardType) {
        case ForwardVectorType::CameraForward:
            if (camera != nullptr) return camera->GetTransform().Forward();
            [[fallthrough]];
        case ForwardVectorType::Input:
            return searcher->Input()->Direction();
        case ForwardVectorType::InputThenCameraForward: {
            const Vector3 input = searcher->Input()->ReactiveDirection()->Value();
            if (!IsSamePlace(input, Vector3{0})) return input;
            return camera == nullptr ? Vector3{0} : camera->GetTransform().Forward();
        }
        default:
            return searcher->Body()->Forward();
    }
}

void AngleVolumeScanner::Rank(const IUnit* searcher, Vector3 forward, std::span<IUnit* const> targets) {
    _ranked.clear();
    for (IUnit* target : targets) {
        if (target == nullptr || !target->IsExist()) continue;
        float priority = std::numeric_limits<float>::max();
        if (searcher->IsExist()) {
            const Vector3 way = target->Body()->Transform()->Position() - searcher->Body()->Transform()->Position();
            const float farthest = std::max(_config.availableDistance.y, 0.001f);
            const float distance = UnitUtils::DistanceBetweenCenters(searcher, target) / farthest;
            const float angle = _targetsSearchConfig->AngleFactor.Evaluate(HorizontalAngle(way, forward) / 180);
            priority = (distance + _targetsSearchConfig->DistanceFactor) * (angle + 1);
        }
        // Goes before equally good ones, so the later one comes first.
        const auto place = std::find_if(_ranked.begin(), _ranked.end(),
                                        [priority](const UnitPriority& other) { return other.Priority >= priority; });
        _ranked.insert(place, {target, priority});
    }
}

bool AngleVolumeScanner::IsInside(Vector3 origin, Vector3 forward, Vector3 point) const {
    const Vector3 way = point - origin;
    const float distance = Length(way);
    if (_config.lookBehind) forward = -forward;
    return distance >= _config.availableDistance.x && distance <= _config.availableDistance.y &&
           HorizontalAngle(way, forward) <= _config.horizontalViewAngle &&
           VerticalAngle(way, forward) <= _config.verticalViewAngle;
}

std::span<IUnit* const> AngleVolumeScanner::GetTargets(IUnit* searcher, std::span<IUnit* const> targets) {
    const Vector3 forward = Forward(searcher);
    Rank(searcher, forward, targets);
    _cachedUnitTargets.clear();
    for (const UnitPriority& ranked : _ranked) {
        if (IsInside(MiddleOf(searcher), forward, ranked.Unit->Body()->ColliderCenter())) {
            _cachedUnitTargets.push_back(ranked.Unit);
        }
    }
    return _cachedUnitTargets;
}

// ---- a cone

std::span<IUnit* const> MeshVolumeScanner::GetTargets(IUnit* searcher, std::span<IUnit* const> targets) {
    _cachedUnits.clear();
    if (targets.empty()) return _cachedUnits;
    const Mesh volume = MeshScanVolumeExtensions::GetSearchVolumeMesh(_config);
    const Transform& body = *searcher->Body()->Transform();
    for (SearchDirection direction :
         {SearchDirection::Forward, SearchDirection::Left, SearchDirection::Right, SearchDirection::Backward}) {
        if ((static_cast<int>(_config.direction) & static_cast<int>(direction)) == 0) continue;
        Mesh placed = volume;
        MeshScanVolumeExtensions::RotateMeshVertex(
            placed, LookRotation(MeshScanVolumeExtensions::DetDirection(body, direction), body.Up()),
            MiddleOf(searcher));
        for (IUnit* target : targets) {
            if (target != nullptr &&
                MeshScanVolumeExtensions::IsPointInVolume(placed, target->Body()->ColliderCenter()) &&
                std::find(_cachedUnits.begin(), _cachedUnits.end(), target) == _cachedUnits.end()) {
                _cachedUnits.push_back(target);
            }
        }
    }
    return _cachedUnits;
}

}  // namespace game
