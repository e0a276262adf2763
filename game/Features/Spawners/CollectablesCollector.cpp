#include "game/Features/Spawners/CollectablesCollector.h"

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/DefaultUtils/SignalBus.h"
#include "game/Features/InteractableOffers/IInteractableOffer.h"
#include "game/Features/ResourceFlow/ResourceFlowEvent.h"
#include "game/Features/Spawners/CollectableLoot.h"
#include "game/GameServices/ResourcesDecorator/ICashViewDecorator.h"
#include "game/Velmora/Common/Metagame/Core/Contents.h"
#include "game/Velmora/Common/Metagame/Entities/Game.h"
#include "game/Velmora/Common/Metagame/Services/IContentService.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"

namespace game {

DESCRIBE(CollectablesCollector, playerCollider, carCollider)

void CollectablesCollector::Construct(IGameStateStorage* gameStateStorage, IContentService* contentService,
                                      ICashViewDecorator* cashViewDecorator,
                                      IGameEventTrackSystem* gameEventTrackSystem,
                                      IInteractableOfferStorage* interactableOfferStorage, SignalBus* signalBus) {
    _gameStateStorage = gameStateStorage;
    _contentService = contentService;
    _cashViewDecorator = cashViewDecorator;
    _gameEventTrackSystem = gameEventTrackSystem;
    _interactableOfferStorage = interactableOfferStorage;
    _signalBus = signalBus;
}

void CollectablesCollector::SwitchCollectableTrigger(CollectableCollectorTriggerType triggerType) {
    if (playerCollider) playerCollider->SetEnabled(triggerType == CollectableCollectorTriggerType::Player);
    if (carCollider) carCollider->SetEnabled(triggerType == CollectableCollectorTriggerType::Car);
}

void CollectablesCollector::OnTriggerEntered(Collider&, Collider& other) {
    auto* collectable = other.Object().Get<CollectableLoot>();
    if (!collectable || collectable->IsSetToCollect() || !collectable->Reward()) return;
    if (collectable->IsFree()) {
        CollectCollectableLoot(*collectable);
    } else if (auto* offer = other.Object().Get<IInteractableOffer>()) {
        _interactableOfferStorage->AddItem(offer);
    }
}
void CollectablesCollector::OnTriggerLeft(Collider&, Collider& other) {
    auto* collectable = other.Object().Get<CollectableLoot>();
    auto* offer = other.Object().Get<IInteractableOffer>();
    if (collectable && !collectable->IsFree() && offer) _interactableOfferStorage->RemoveItem(offer);
}

void CollectablesCollector::CollectCollectableLoot(CollectableLoot& collectable) {
    ClaimContent(collectable);
    collectable.Collect(&GetTransform(), _gameEventTrackSystem, *_signalBus);
}

void CollectablesCollector::ClaimContent(const CollectableLoot& collectable) {
    Game game(_gameStateStorage->Get());
    _contentService->ApplyContent(game, std::shared_ptr<IContent>(collectable.Reward()),
                                  {ResourceFlowEvent::ClaimCollectableLoot, ""});
    _gameStateStorage->Save();
    if (auto* resource = dynamic_cast<const ResourceContent*>(collectable.Reward().get())) {
        _cashViewDecorator->AddResource(*resource);
    }
}

}  // namespace game
