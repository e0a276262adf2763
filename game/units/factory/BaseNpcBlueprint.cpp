/*
 * Fills in a blueprint step by step; each setter returns the blueprint itself, so calls can be
 * chained. SetUnit copies four ids from a preset or a config, and the Override methods then
 * replace single ones. As SetUnit writes all four, overrides have to come after it. It leaves the
 * pose and the actions as they were.
 */
#include "game/units/factory/BaseNpcBlueprint.h"

#include "game/common/MissionPoints.h"
#include "game/units/UnitPreset.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {

void BaseNpcBlueprint::InvokeInitialize(IUnit* unit) {
    for (const auto& action : _actions) action->InvokeInitialize(unit);
}

BaseNpcBlueprint& BaseNpcBlueprint::SetUnit(const UnitPreset& preset) {
    _unitId = preset.Id();
    _agentBehaviourId = preset.agentBehaviourId;
    _skinId = preset.skinId;
    _weaponId = preset.baseWeaponId;
    return *this;
}

// The config's getters have already weighed its own values against its preset, so the ids stored
// here are final; later changes to the config don't reach the blueprint.
BaseNpcBlueprint& BaseNpcBlueprint::SetUnit(const UnitBlueprintConfig& config) {
    _unitId = config.GetUnitId();
    _agentBehaviourId = config.GetBehaviourId();
    _skinId = config.GetSkinId();
    _weaponId = config.GetWeaponId();
    return *this;
}

BaseNpcBlueprint& BaseNpcBlueprint::OverrideUnitId(const game::UnitId& id) {
    _unitId = id;
    return *this;
}
BaseNpcBlueprint& BaseNpcBlueprint::OverrideSkinId(const game::SkinId& id) {
    _skinId = id;
    return *this;
}
BaseNpcBlueprint& BaseNpcBlueprint::OverrideWeaponId(const game::WeaponId& id) {
    _weaponId = id;
    return *this;
}
BaseNpcBlueprint& BaseNpcBlueprint::OverrideAgentAiId(const game::AgentBehaviourId& id) {
    _agentBehaviourId = id;
    return *this;
}

BaseNpcBlueprint& BaseNpcBlueprint::SetPositionAndRotation(Vector3 position, Quaternion rotation) {
    _position = position;
    _rotation = rotation;
    return *this;
}
BaseNpcBlueprint& BaseNpcBlueprint::SetPositionAndRotation(const MissionPointConfig& point) {
    return SetPositionAndRotation(point.Position(), point.Rotation());
}

// Needed when a blueprint is used again with other actions, as SetUnit doesn't empty the list.
BaseNpcBlueprint& BaseNpcBlueprint::ClearActions() {
    _actions.clear();
    return *this;
}
BaseNpcBlueprint& BaseNpcBlueprint::AddAction(std::shared_ptr<INpcInitializationAction> action) {
    _actions.push_back(std::move(action));
    return *this;
}

}  // namespace game
