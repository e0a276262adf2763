#include "game/units/loot/CollectablesCollector.h"

#include "engine/physics/BoxCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/common/SignalBus.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/ICashViewDecorator.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"
#include "game/units/IUnit.h"
#include "game/units/interactions/IInteractableOffer.h"
#include "game/units/loot/CollectableLoot.h"
#include "game/units/state/IUnitState.h"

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
    if (const IUnit* collector = Object().GetInParents<IUnit>(); collector != nullptr && collector->State()->IsDead()) {
        return;
    }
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
