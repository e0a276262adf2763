/*
 * Declares the trigger that decides when an interaction is offered, and the interface for how it
 * is started. The trigger knows the method only through two members: it reads and watches
 * IsInteractionInProgress and writes SetIsReady. A new way of starting therefore needs its own
 * method class and a factory that builds it.
 */
#pragma once
#include <memory>

#include "engine/base/ReactiveProperty.h"
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/scene/SceneObject.h"
#include "game/units/interactions/IInteractionTrigger.h"

namespace game {
using namespace engine;

class ITriggerCollisionDetector;
class IUnit;
class IUnitConditionResolver;

/// How the player starts an interaction.
class IInteractionTriggerMethod {
public:
    virtual ~IInteractionTriggerMethod() = default;
    // Watched by the trigger, so a change must be published when an interaction starts and when it
    // ends.
    virtual IReadOnlyReactiveProperty<bool>& IsInteractionInProgress() = 0;
    // Can be called repeatedly with the same value, so implementations must accept repeats.
    virtual void SetIsReady(bool isReady) = 0;
};

class IInteractionTriggerMethodConfig;
class UnitInteractionController;
class IInteractionTriggerMethodFactory {
public:
    virtual ~IInteractionTriggerMethodFactory() = default;
    virtual std::shared_ptr<IInteractionTriggerMethod> Build(const IInteractionTriggerMethodConfig& cfg,
                                                             UnitInteractionController& interactableObject) = 0;
};

/// Offers an interaction while the player is near, the NPC is ready and neither is busy with one.
class UnitInteractionTrigger final : public Lifetime, public IInteractionTrigger {
public:
    UnitInteractionTrigger(std::shared_ptr<IUnitConditionResolver> conditionResolver,
                           std::shared_ptr<IInteractionTriggerMethod> interactionTriggerMethod, IUnit* unit,
                           float detectUnitRadius);
    ~UnitInteractionTrigger() override;

    void PlayerEnterArea(IUnit* player);
    void PlayerLeaveArea(IUnit* player);

private:
    void OnEnter(SceneObject* object);
    void OnExit(SceneObject* object);
    void UpdateAvailability();

    std::shared_ptr<IUnitConditionResolver> _conditionResolver;
    std::shared_ptr<IInteractionTriggerMethod> _interactionTriggerMethod;
    // Destroyed by the trigger's destructor if it still exists.
    Ref<SceneObject> _detector;
    Ref<IUnit> _player;  // set while in range
    Subscriptions _disposables;
};

}  // namespace game
