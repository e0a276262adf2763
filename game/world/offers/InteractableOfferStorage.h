/*
 * Publishes one of several available offers as an observable property, so that its readers need
 * not know about the others.
 */
#pragma once
#include <vector>

#include "engine/container/Implements.h"
#include "game/units/interactions/IInteractableOffer.h"

namespace game {

class InteractableOfferStorage final : public Implements<IInteractableOfferStorage> {
public:
    IReadOnlyReactiveProperty<IInteractableOffer*>& FirstAvailableInteractable() override {
        return _firstAvailableInteractable;
    }
    void AddItem(IInteractableOffer* interactable) override;
    void RemoveItem(IInteractableOffer* interactable) override;

private:
    void UpdateFirst();

    // The offers are not owned, so each has to be removed before it is destroyed.
    std::vector<IInteractableOffer*> _availableInteractable;  // without duplicates, in order of arrival
    ReactiveProperty<IInteractableOffer*> _firstAvailableInteractable;
};

}  // namespace game
