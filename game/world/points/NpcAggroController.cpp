/*
 * Shows a mark above an NPC while its sensor's target is the player. Connect creates the point and
 * subscribes to the sensor and to the unit's health; from then on a new target adds the point to
 * the storage, while losing the target, dying or being disabled removes it.
 */
#include "game/world/points/NpcAggroController.h"

#include "engine/container/ObjectResolver.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/minds/sensors/EnemySensors.h"
#include "game/units/state/IUnitState.h"
#include "game/world/points/PointsOfInterest.h"
#include "game/world/points/PositionProviders.h"

namespace game {

DESCRIBE(NpcAggroController, enemySensor, showIconDistance)

void NpcAggroController::Connect(IObjectResolver& game) {
    constexpr Vector3 AboveHead{0, 2.5f, 0};
    const auto storages = game.ResolveAll<IPointsOfInterestStorage>();
    // Without a storage no point is created, which is why Hide and OnDestroyed check for null.
    if (storages.empty()) return;
    _pointsOfInterestStorage = storages[0];
    _pointOfInterest = std::make_shared<EnemyPointOfInterest>(
        std::make_shared<PointOfInterestTransformPositionProvider>(&GetTransform(), AboveHead), showIconDistance);
    _subscriptions.Clear();  // people reused from the pool connect again
    _subscriptions.Add(enemySensor->OnChangeEnemy().Subscribe({this, &NpcAggroController::OnTargetChanged}));
    // Takes over a target that the sensor may already have, instead of waiting for the next
    // change.
    OnTargetChanged(nullptr, enemySensor->Enemy());
    _subscriptions.Add(Unit()->State()->Health().Subscribe({this, &NpcAggroController::OnHealthChanged}));
}

void NpcAggroController::OnTargetChanged(IUnit*, IUnit* target) {
    // A target reported while the object is inactive is treated like none.
    if (target == nullptr || !Object().IsActiveInHierarchy()) return Hide();
    _pointsOfInterestStorage->Add(_pointOfInterest.get());
    if (target->IsPlayer()) _pointOfInterest->Player = target;
    // The point is added for other targets too, but stays hidden for them.
    _pointOfInterest->SetIsVisible(target->IsPlayer());
    _pointOfInterest->SetIsEnemyForPlayer(target->IsPlayer());
}

void NpcAggroController::OnHealthChanged(const int& health) {
    if (health < 1) _pointsOfInterestStorage->Remove(_pointOfInterest.get());
}

void NpcAggroController::Hide() {
    if (_pointOfInterest == nullptr) return;
    _pointOfInterest->SetIsVisible(false);
    _pointOfInterest->SetIsEnemyForPlayer(false);
    _pointsOfInterestStorage->Remove(_pointOfInterest.get());
}

void NpcAggroController::OnDisabled() { Hide(); }
void NpcAggroController::OnDestroyed() {
    if (_pointOfInterest == nullptr) return;
    // Unsubscribes first, so that no later change can reach this object or add the point again.
    _subscriptions.Clear();
    _pointsOfInterestStorage->Remove(_pointOfInterest.get());
}

}  // namespace game
