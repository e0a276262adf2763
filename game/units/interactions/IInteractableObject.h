#pragma once
#include <memory>
#include <vector>

#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IInteractionAction;
class IInteractionTrigger;
class IPointOfInterestPositionProvider;
class IUnit;

/// Somebody or something that the player can interact with.
class IInteractableObject {
public:
    virtual ~IInteractableObject() = default;
    virtual IPointOfInterestPositionProvider& PositionProvider() = 0;  // of the top of its head
    virtual void InitializeActions(std::shared_ptr<IInteractionTrigger> trigger,
                                   std::vector<std::shared_ptr<IInteractionAction>> interactionActionSet) = 0;
    virtual void Reset() = 0;
    virtual Task<> InteractAsync(IUnit* influencer, CancellationToken token) = 0;  // finishes once all actions have run
};

}  // namespace game
