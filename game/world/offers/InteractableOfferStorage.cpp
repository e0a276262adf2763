/*
 * Keeps the available offers in a queue and publishes the front one, or null if there is none.
 */
#include "game/world/offers/InteractableOfferStorage.h"

#include <algorithm>

#include "game/common/Binding.h"

namespace game {

BINDING(InteractableOfferStorage) { builder.BindInterfacesTo<InteractableOfferStorage>(); }

void InteractableOfferStorage::AddItem(IInteractableOffer* interactable) {
    if (std::ranges::find(_availableInteractable, interactable) != _availableInteractable.end()) return;
    _availableInteractable.push_back(interactable);
    UpdateFirst();
}
void InteractableOfferStorage::RemoveItem(IInteractableOffer* interactable) {
    if (std::erase(_availableInteractable, interactable) > 0) UpdateFirst();
}
// Has to follow each change of the list. After adding A and B, removing A publishes B; adding A
// again puts it behind B.
void InteractableOfferStorage::UpdateFirst() {
    _firstAvailableInteractable.SetValue(_availableInteractable.empty() ? nullptr : _availableInteractable.front());
}

}  // namespace game
