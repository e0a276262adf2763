/*
 * Separates an authored effect from the running one: the factory turns a config and its target
 * into an action, which is then invoked for a unit and can be cancelled through the token.
 */
#pragma once
#include <memory>

#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IInteractableObject;
class IUnit;

/// An authored effect of an interaction.
class IInteractionActionConfig {
public:
    // The virtual destructor also makes this empty type polymorphic, so a factory can tell configs
    // apart with dynamic_cast.
    virtual ~IInteractionActionConfig() = default;
};
class IInteractionAction {
public:
    virtual ~IInteractionAction() = default;
    virtual Task<> InvokeAsync(IUnit* influencer, CancellationToken cancellationToken) = 0;
};
class IInteractionActionFactory {
public:
    virtual ~IInteractionActionFactory() = default;
    virtual std::shared_ptr<IInteractionAction> Build(const IInteractionActionConfig& config,
                                                      IInteractableObject* target) = 0;
};

}  // namespace game
