/*
 * Implements one collectable that alternates between being present and waiting to return. A
 * detector on a collider object reports units; the first living one takes the resource, which
 * hides it and draws a random delay. The owner must then call Tick to run the delay down and
 * TryActivate to bring the resource back.
 */
#include "game/activities/missions/stages/arena/ArenaResource.h"

#include "game/activities/missions/environment/DetectUnitComponents.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/common/random/IRandomService.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/units/IUnit.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

void PutInto(Transform& transform, Transform* parent) {
    transform.SetParent(parent);
    transform.SetLocalPosition(Vector3{0});
    transform.SetLocalRotation(Quaternion{1, 0, 0, 0});
}

}  // namespace

ArenaResource::ArenaResource(Transform* spawnPoint, SceneObject* resourceView, Vector2 respawnDelayRange, int score,
                             bool activeByDefault)
    : _respawnDelayRange(respawnDelayRange), _isActive(activeByDefault), _view(resourceView), _amount(score) {
    constexpr float Reach = 0.9f;  // m
    _colliderGameObject = SceneObject::Create("ArenaResource_" + resourceView->Name());
    PutInto(_colliderGameObject->GetTransform(), spawnPoint);
    // The view hangs below the collider object with no offset, so its position is that of the
    // spawn point.
    PutInto(resourceView->GetTransform(), &_colliderGameObject->GetTransform());
    auto* detector = _colliderGameObject->GetOrAdd<DetectUnitComponent>();
    detector->SetColliderRadius(Reach);
    _detections = detector->OnUnitDetect().Subscribe({this, &ArenaResource::OnUnitDetected});
    // An inactive start leaves the delay at 0, so the first TryActivate succeeds at once.
    _colliderGameObject->SetActive(activeByDefault);
}

void ArenaResource::OnUnitDetected(IUnit* unit) {
    if (!_isActive || unit->State()->IsDead()) return;
    _isActive = false;
    // With a range of 3 to 5, a draw of 4 needs 4 s of Tick calls before TryActivate can succeed.
    _activateDelay = RandomServiceProvider::GetDefault()->Range(_respawnDelayRange.x, _respawnDelayRange.y);
    _colliderGameObject->SetActive(false);
    // Raised last, so listeners already see the resource as inactive.
    _onCollected(this, unit);
}

void ArenaResource::Tick(float deltaTime) {
    if (!_isActive) _activateDelay -= deltaTime;
}

bool ArenaResource::TryActivate() {
    if (_isActive || _activateDelay > 0) return false;
    _activateDelay = 0;
    _colliderGameObject->SetActive(true);
    _isActive = true;
    _onSpawned(this);
    return true;
}

void ArenaResource::Destroy(IGameObjectFactory& factory) {
    // Ends the detection first, so that no unit is reported while the objects are being destroyed.
    _detections.End();
    if (_view) factory.Destroy(_view.Get());
    if (_colliderGameObject) factory.Destroy(_colliderGameObject.Get());
}

}  // namespace game
