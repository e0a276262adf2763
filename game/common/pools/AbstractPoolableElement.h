#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/loop/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

namespace game {
using namespace engine;

class ICoroutineContainer;
class PoolContainer;

/// Something short-lived that is taken from a pool and returns on its own: the flash of a blow, a shell, a coin.
class AbstractPoolableElement : public Component {
public:
    void Activate();
    void Deactivate();
    void InitPool(PoolContainer* pool);
    bool IsActivated() const { return _isActivated; }  // false even while the pool is creating it
    /// Follows the emitter until the element returns.
    void AttachTo(Transform* emitter) { _emitterReference = emitter; }
    /// The element disappears at once, and can be taken again one frame later. Works once each time it is taken.
    void ReturnElement();

    virtual void OnRetrieved() {}
    virtual void OnReturned() {}

protected:
    void OnLateUpdate() override;
    /// Undoes changes made by its last user.
    virtual void ResetTo(const AbstractPoolableElement& prefab);

private:
    friend class PoolContainer;
    Task<> JoinPoolNextFrame();
    bool Leave();  // marks it as returned; false: it already was

    Ref<PoolContainer> _pool;
    const AbstractPoolableElement* _prefab = nullptr;
    bool _isActivated = false;
    Ref<Transform> _emitterReference;

    DESCRIBED(AbstractPoolableElement)
};

/// Returns an element after a given time. Gets its coroutine when first needed.
class PoolableLifetime {
public:
    PoolableLifetime() = default;
    PoolableLifetime(const PoolableLifetime&) = delete;
    PoolableLifetime& operator=(const PoolableLifetime&) = delete;
    void Start(AbstractPoolableElement& element, float seconds, bool useRealTime);  // negative: never
    void Stop();
    void Release();

private:
    ICoroutineContainer* _coroutine = nullptr;
};

/// An element that returns on its own after its lifetime, or when it is switched off from outside.
class LifetimePoolableElement : public AbstractPoolableElement {
public:
    float lifetime = 0;        // s; negative: stays until returned
    bool useRealTime = false;  // also counts down while the game is paused

    void OnRetrieved() override { _timer.Start(*this, lifetime, useRealTime); }
    void OnReturned() override { _timer.Stop(); }

protected:
    void OnDisabled() override { ReturnElement(); }
    void OnDestroyed() override { _timer.Release(); }

private:
    PoolableLifetime _timer;
    DESCRIBED(LifetimePoolableElement)
};

}  // namespace game
