/*
 * Runs an NPC's interaction as a sequence: InitializeActions stores the trigger and actions,
 * InteractAsync awaits the actions one after another, and Reset drops them.
 */
#include "game/world/interactions/UnitInteractionController.h"

#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/interactions/IInteractionAction.h"
#include "game/units/interactions/IInteractionTrigger.h"
#include "game/world/points/PositionProviders.h"

namespace game {

DESCRIBE_DERIVED(UnitInteractionController, UnitComponent)

IPointOfInterestPositionProvider& UnitInteractionController::PositionProvider() {
    if (_positionProvider == nullptr) {
        IUnitBody* body = Unit()->Body();
        // The offset is fixed at first use: a body 1.8 high gives (0, 1.8, 0), and a later change
        // of height is not picked up.
        _positionProvider = std::make_shared<PointOfInterestTransformPositionProvider>(body->Transform(),
                                                                                       Vector3(0, body->Height(), 0));
    }
    return *_positionProvider;
}

void UnitInteractionController::InitializeActions(
    std::shared_ptr<IInteractionTrigger> trigger,
    std::vector<std::shared_ptr<IInteractionAction>> interactionActionSet) {
    _trigger = std::move(trigger);
    _interactionActionSet = std::move(interactionActionSet);
}

void UnitInteractionController::Reset() {
    for (auto& action : _interactionActionSet) action = nullptr;  // reset in order
    _interactionActionSet.clear();
    _trigger = nullptr;
}

Task<> UnitInteractionController::InteractAsync(IUnit* influencer, CancellationToken token) {
    Ref<IUnit> who = influencer;
    for (std::size_t i = 0; i < _interactionActionSet.size(); ++i) {  // an action may add more
        // This copy keeps the action alive during the await even if Reset clears the list; the
        // loop then sees size 0 and stops.
        std::shared_ptr<IInteractionAction> action = _interactionActionSet[i];
        co_await action->InvokeAsync(who.Get(), token);
    }
}

}  // namespace game
