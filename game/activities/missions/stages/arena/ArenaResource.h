#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/container/Implements.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/missions/stages/arena/IArenaResource.h"

namespace game {

class ArenaResource final : public Implements<IArenaResource> {
public:
    /// Attaches the view to the spawn point. The delay until it returns is x to y seconds.
    ArenaResource(Transform* spawnPoint, SceneObject* resourceView, Vector2 respawnDelayRange, int score,
                  bool activeByDefault);
    Event<IArenaResource*, IUnit*>& OnCollected() override { return _onCollected; }
    Event<IArenaResource*>& OnSpawned() override { return _onSpawned; }
    int Amount() const override { return _amount; }
    bool IsActive() const override { return _isActive; }
    void Tick(float deltaTime) override;
    bool TryActivate() override;
    SceneObject* View() const override { return _view.Get(); }
    Vector3 Position() const override { return _view->GetTransform().Position(); }
    void Destroy(IGameObjectFactory& factory) override;

private:
    void OnUnitDetected(IUnit* unit);

    Event<IArenaResource*, IUnit*> _onCollected;
    Event<IArenaResource*> _onSpawned;
    Vector2 _respawnDelayRange;
    Ref<SceneObject> _colliderGameObject;
    Subscription _detections;
    float _activateDelay = 0;  // s; below 0 while the limit keeps it from returning
    bool _isActive;
    Ref<SceneObject> _view;
    int _amount;
};

}  // namespace game
