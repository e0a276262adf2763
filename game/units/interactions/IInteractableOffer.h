#pragma once
#include <memory>

#include "engine/base/ReactiveProperty.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class IContent;
class IGameEventTrackSystem;
class IPrice;
class SignalBus;

/// Something on offer for a price: a car, or a weapon lying around.
class IInteractableOffer {
public:
    virtual ~IInteractableOffer() = default;
    virtual std::shared_ptr<const IPrice> Price() const = 0;
    virtual std::shared_ptr<IContent> Content() const = 0;
    virtual void Claim(Transform* transformRef, IGameEventTrackSystem* gameEventTrackSystem, SignalBus& signalBus) = 0;
};
/// The offers within the player's reach.
class IInteractableOfferStorage {
public:
    virtual ~IInteractableOfferStorage() = default;
    virtual IReadOnlyReactiveProperty<IInteractableOffer*>& FirstAvailableInteractable() = 0;  // nullptr: none
    virtual void AddItem(IInteractableOffer* interactable) = 0;
    virtual void RemoveItem(IInteractableOffer* interactable) = 0;
};

}  // namespace game
