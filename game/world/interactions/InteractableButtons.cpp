/*
 * Keeps a list of world buttons and elects at most one as active, judged by distance to the hero.
 * Adding, removing and ticking all end in Elect, which asks Nearest for the winner and publishes
 * it through a reactive property.
 */
#include "game/world/interactions/InteractableButtons.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/Binding.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/interactions/IInteractableOffer.h"
#include "game/units/player/IHeroRules.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/world/points/IPointOfInterest.h"

namespace game {

BINDING(InteractableButtonsService) { builder.BindInterfacesTo<InteractableButtonsService>(); }

// Buttons are compared by pointer, so adding one twice keeps a single entry and callers may repeat
// the call.
void InteractableButtonsService::AddButton(std::shared_ptr<IInteractableButton> button) {
    if (std::ranges::find(_buttons, button) == _buttons.end()) _buttons.push_back(std::move(button));
    Elect();
}
void InteractableButtonsService::RemoveButton(std::shared_ptr<IInteractableButton> button) {
    std::erase(_buttons, button);
    Elect();
}
void InteractableButtonsService::Elect() {
    auto nearest = Nearest();
    // Written only on a change, so ticks with the same winner leave the property alone.
    if (nearest != _currentActiveButton.Value()) _currentActiveButton.SetValue(std::move(nearest));
}

std::shared_ptr<IInteractableButton> InteractableButtonsService::Nearest() const {
    if (_buttons.empty() || !_heroRules->May(HeroAct::Meet)) return nullptr;
    const Vector3 hero = _playerProvider->Player()->Body()->Position();
    const auto distance = [hero](const std::shared_ptr<IInteractableButton>& button) {
        return Length(Flat(button->PositionProvider().Position() - hero));
    };
    const auto& nearest = *std::ranges::min_element(_buttons, {}, distance);
    const auto* offer = dynamic_cast<Component*>(_offerStorage->FirstAvailableInteractable().Value());
    // With the nearest button 3 away, an offer at 2 wins and no button is active; at 3 the strict
    // comparison keeps the button.
    const bool isOfferNearer =
        offer != nullptr && Length(Flat(offer->GetTransform().Position() - hero)) < distance(nearest);
    return isOfferNearer ? nullptr : nearest;
}

}  // namespace game
