/*
 * Keeps its own copies of the ids and the pose that INpcBlueprint exposes, so the preset, config
 * or mission point they came from needn't outlive the call that set them. The actions are held
 * beside them and run on the unit once the factory has equipped it.
 */
#pragma once
#include <memory>
#include <vector>

#include "game/common/Ids.h"
#include "game/units/SkinId.h"
#include "game/units/factory/INpcBlueprint.h"

namespace game {

struct MissionPointConfig;
struct UnitBlueprintConfig;
struct UnitPreset;

/// Filled in by spawners, either for one NPC or for many:
class BaseNpcBlueprint : public INpcBlueprint {
public:
    // The ids are returned by reference to the members, so a reference shows later overrides and
    // is valid only as long as the blueprint.
    const game::UnitId& UnitId() const override { return _unitId; }
    const game::SkinId& SkinId() const override { return _skinId; }
    const game::WeaponId& WeaponId() const override { return _weaponId; }
    const game::AgentBehaviourId& AgentBehaviourId() const override { return _agentBehaviourId; }
    Vector3 Position() const override { return _position; }
    Quaternion Rotation() const override { return _rotation; }
    void InvokeInitialize(IUnit* unit) override;  // runs all actions, in order

    BaseNpcBlueprint& SetUnit(const UnitPreset& preset);
    BaseNpcBlueprint& SetUnit(const UnitBlueprintConfig& config);
    BaseNpcBlueprint& OverrideUnitId(const game::UnitId& id);
    BaseNpcBlueprint& OverrideSkinId(const game::SkinId& id);
    BaseNpcBlueprint& OverrideWeaponId(const game::WeaponId& id);
    BaseNpcBlueprint& OverrideAgentAiId(const game::AgentBehaviourId& id);
    BaseNpcBlueprint& SetPositionAndRotation(Vector3 position, Quaternion rotation);
    BaseNpcBlueprint& SetPositionAndRotation(const MissionPointConfig& point);
    BaseNpcBlueprint& ClearActions();
    // An action stays in the list after it has run, so it acts on each further NPC made from this
    // blueprint until ClearActions is called.
    BaseNpcBlueprint& AddAction(std::shared_ptr<INpcInitializationAction> action);

private:
    std::vector<std::shared_ptr<INpcInitializationAction>> _actions;
    game::UnitId _unitId;
    game::SkinId _skinId;
    game::WeaponId _weaponId;
    game::AgentBehaviourId _agentBehaviourId;
    Vector3 _position{0};
    Quaternion _rotation{1, 0, 0, 0};
};

}  // namespace game
