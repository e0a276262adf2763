/*
 * Turns an authored trigger config into a live trigger bound to one interactable object.
 */
#pragma once
#include <memory>

namespace game {

class IInteractableObject;

/// Authored: where an interaction starts, and what triggers it.
class IInteractionTriggerConfig {
public:
    virtual ~IInteractionTriggerConfig() = default;
};
class IInteractionTrigger {
public:
    // The interface offers no calls: a user can only hold the trigger, and releasing the last
    // shared_ptr destroys it.
    virtual ~IInteractionTrigger() = default;
};
class IInteractionTriggerFactory {
public:
    virtual ~IInteractionTriggerFactory() = default;
    virtual std::shared_ptr<IInteractionTrigger> Build(const IInteractionTriggerConfig& config,
                                                       IInteractableObject* interactableObject) = 0;
};

}  // namespace game
