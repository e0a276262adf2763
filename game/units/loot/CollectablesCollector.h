#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class BoxCollider;
class SphereCollider;
}  // namespace engine

namespace game {
using namespace engine;

class CollectableLoot;
class ICashViewDecorator;
class IContentService;
class IGameEventTrackSystem;
class IGameStateStorage;
class IInteractableOfferStorage;
class SignalBus;

enum class CollectableCollectorTriggerType { Player, Car };

/// Lets the player pick up what he touches, and shows the price if it isn't free.
class CollectablesCollector : public Component {
public:
    void Construct(IGameStateStorage* gameStateStorage, IContentService* contentService,
                   ICashViewDecorator* cashViewDecorator, IGameEventTrackSystem* gameEventTrackSystem,
                   IInteractableOfferStorage* interactableOfferStorage, SignalBus* signalBus);
    void SwitchCollectableTrigger(CollectableCollectorTriggerType triggerType);
    void CollectCollectableLoot(CollectableLoot& collectable);

protected:
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;

private:
    void ClaimContent(const CollectableLoot& collectable);

    Ref<SphereCollider> playerCollider;  // on foot
    Ref<BoxCollider> carCollider;        // in a car, with the car's size
    IGameStateStorage* _gameStateStorage = nullptr;
    IContentService* _contentService = nullptr;
    ICashViewDecorator* _cashViewDecorator = nullptr;
    IGameEventTrackSystem* _gameEventTrackSystem = nullptr;
    IInteractableOfferStorage* _interactableOfferStorage = nullptr;
    SignalBus* _signalBus = nullptr;

    DESCRIBED(CollectablesCollector)
};

}  // namespace game
