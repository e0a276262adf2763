/*
 * Declares the unit component that ties an NPC to its interaction: it holds the trigger that
 * offers it and the actions that run once it starts.
 */
#pragma once
#include "game/units/UnitComponent.h"
#include "game/units/interactions/IInteractableObject.h"

namespace game {

/// What the player can do with an NPC.
class UnitInteractionController : public UnitComponent, public IInteractableObject {
public:
    IPointOfInterestPositionProvider& PositionProvider() override;
    void InitializeActions(std::shared_ptr<IInteractionTrigger> trigger,
                           std::vector<std::shared_ptr<IInteractionAction>> interactionActionSet) override;
    void Reset() override;
    Task<> InteractAsync(IUnit* influencer, CancellationToken token) override;

private:
    // Held only to keep it alive; no method here calls it, and Reset lets it go after the actions.
    std::shared_ptr<IInteractionTrigger> _trigger;
    std::vector<std::shared_ptr<IInteractionAction>> _interactionActionSet;
    std::shared_ptr<IPointOfInterestPositionProvider> _positionProvider;  // created on first use

    DESCRIBED(UnitInteractionController)
};

}  // namespace game
