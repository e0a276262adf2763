/*
 * Offers ready-made steps to add to a blueprint. Each gets its settings beforehand and the unit
 * only in InvokeInitialize, so it can be created long before the NPC exists. Pointers to
 * factories, configs and providers are not owned and must stay valid until the last NPC has been
 * initialized.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/Delegate.h"
#include "game/common/MissionPointId.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/factory/INpcBlueprint.h"
#include "game/units/npc/PatrolAreaType.h"

namespace game {

class IInteractionActionConfig;
class IInteractionActionFactory;
class IInteractionTriggerConfig;
class IInteractionTriggerFactory;
class IMissionPointProvider;
struct NpcAiConfig;

// Steps that a blueprint applies to an NPC which the factory has made, but not switched on yet.

class AddAttributesNpcInitializeAction final : public INpcInitializationAction {
public:
    explicit AddAttributesNpcInitializeAction(std::vector<UnitAttribute> attributes)
        : _attributes(std::move(attributes)) {}
    void InvokeInitialize(IUnit* unit) override;

private:
    std::vector<UnitAttribute> _attributes;
};

// Runs a callback on the unit, for setup that the other steps don't cover. In SpawnNpc this
// happens when the unit already has its skin, skills and weapon, but before it is named and the
// spawn event is raised. Whatever the callback refers to must still exist by then.
class CustomNpcInitializeAction final : public INpcInitializationAction {
public:
    explicit CustomNpcInitializeAction(Delegate<void(IUnit*)> preCreate) : _preCreate(std::move(preCreate)) {}
    void InvokeInitialize(IUnit* unit) override { _preCreate(unit); }

private:
    Delegate<void(IUnit*)> _preCreate;
};

/// The NPC is in play, but its AI is off.
class DisableNpcInitializeAction final : public INpcInitializationAction {
public:
    void InvokeInitialize(IUnit* unit) override;
};

// Switches the NPC on with its AI running. The factory turns a unit off before preparing it, and
// SpawnNpc itself doesn't turn it on again, so that is left to a step such as this one or
// DisableNpcInitializeAction.
class EnableNpcInitializeAction final : public INpcInitializationAction {
public:
    explicit EnableNpcInitializeAction(bool resetRagdoll) : _resetRagdoll(resetRagdoll) {}
    void InvokeInitialize(IUnit* unit) override;

private:
    bool _resetRagdoll;
};

/// Shows the NPC, or hides it.
class SetActiveNpcInitializeAction final : public INpcInitializationAction {
public:
    explicit SetActiveNpcInitializeAction(bool isActive) : _isActive(isActive) {}
    void InvokeInitialize(IUnit* unit) override;

private:
    bool _isActive;
};

/// Gives the NPC this health instead of its preset's, whatever the difficulty.
class SetHealthNpcInitializeAction final : public INpcInitializationAction {
public:
    explicit SetHealthNpcInitializeAction(int health) : _health(health) {}
    void InvokeInitialize(IUnit* unit) override;

private:
    int _health;
};

// Gives the NPC a route along mission points. One object can be set up again through SetAiConfig
// between two NPCs; the route applied is that of the latest call.
class SetPatrolPointsNpcInitializeAction final : public INpcInitializationAction {
public:
    explicit SetPatrolPointsNpcInitializeAction(IMissionPointProvider* missionPointProvider)
        : _missionPointProvider(missionPointProvider) {}
    SetPatrolPointsNpcInitializeAction& SetAiConfig(const NpcAiConfig* config);  // nullptr: it doesn't patrol
    void InvokeInitialize(IUnit* unit) override;

private:
    IMissionPointProvider* _missionPointProvider;
    // While this is false, the unit's control area is left alone. A config with an empty path
    // still counts as having points, and sets an empty route.
    bool _hasPoints = false;
    std::vector<MissionPointId> _patrolPath;
    PatrolAreaType _patrolType = PatrolAreaType::Linear;
};

// Prepares the NPC for interaction with one trigger and a list of actions in the order of their
// configs. The unit must have an interactable object, and the trigger config must not be null.
class SetupInteractionsNpcInitializeAction final : public INpcInitializationAction {
public:
    SetupInteractionsNpcInitializeAction(IInteractionActionFactory* actionFactory,
                                         IInteractionTriggerFactory* triggerFactory,
                                         const IInteractionTriggerConfig* triggerConfig,
                                         std::vector<const IInteractionActionConfig*> actionConfigSet)
        : _actionFactory(actionFactory),
          _triggerFactory(triggerFactory),
          _triggerConfig(triggerConfig),
          _actionConfigSet(std::move(actionConfigSet)) {}
    void InvokeInitialize(IUnit* unit) override;

private:
    IInteractionActionFactory* _actionFactory;
    IInteractionTriggerFactory* _triggerFactory;
    const IInteractionTriggerConfig* _triggerConfig;
    std::vector<const IInteractionActionConfig*> _actionConfigSet;
};

}  // namespace game
