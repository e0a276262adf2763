#include "game/units/skills/search/UnitSearcher.h"

#include <array>

#include "engine/base/Geometry.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/Conditions.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/IEnemyProvider.h"
#include "game/units/skills/search/SearchUnitConfig.h"
#include "game/units/skills/search/VolumeScanners.h"

namespace game {

UnitSearcher::UnitSearcher(IUnit* unit, const SearchUnitConfig& searchUnitConfig,
                           const TargetsSearchConfig* targetsSearchConfig)
    : _searchUnitConfig(searchUnitConfig),
      _volumeScanner(IVolumeScanner::Make(searchUnitConfig, targetsSearchConfig)),
      _unit(unit),
      _layerMask(searchUnitConfig.useCustomObstaclesLayers
                     ? searchUnitConfig.obstaclesLayers
                     : MaskOf(Layer::Unit, Layer::Environment, Layer::Destroyable)) {}
UnitSearcher::~UnitSearcher() = default;

bool UnitSearcher::CanSearch() const { return _searchUnitConfig.UnitConditions->IsPassed(_unit); }
bool UnitSearcher::AvailableWithoutTargets() const { return _searchUnitConfig.targetsCount[0] < 1; }

std::span<IUnit* const> UnitSearcher::GetUnits() {
    _cachedTargets.clear();
    const IUnitCondition* condition = _searchUnitConfig.UnitSearchConditions.get();
    if (condition != nullptr && !condition->IsPassed(_unit)) return _cachedTargets;
    for (IUnit* target : _volumeScanner->GetTargets(_unit, _unit->EnemyProvider()->EnemyAround())) {
        if (!_searchUnitConfig.allowObstaclesBetween && HasObstaclesBetween(_unit, target, _layerMask)) continue;
        if (_searchUnitConfig.TargetConditions->IsPassed(target)) _cachedTargets.push_back(target);
    }
    return _cachedTargets;
}

bool UnitSearcher::HasObstaclesBetween(const IUnit* unit, const IUnit* target, std::uint32_t layerMask) {
    const Vector3 from = unit->Body()->ColliderCenter(), way = target->Body()->ColliderCenter() - from;
    const Vector3 direction = Normalized(way);
    std::array<RayHit, 1> hit;
    const int found =
        Physics::Raycast(from + direction * unit->Body()->Radius(), direction, Length(way), layerMask, hit);
    if (found == 0) return false;
    const auto* struck = hit[0].Hit->Object().Get<IUnit>();
    return struck == nullptr || (struck != target && struck != unit);
}

}  // namespace game
