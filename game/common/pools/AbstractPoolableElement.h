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

/// Something short-lived that is taken from a pool and gives itself back: a blow's flash, a shell, a coin.
class AbstractPoolableElement : public Component {
public:
    void Activate();
    void Deactivate();
    void InitPool(PoolContainer* pool);
    bool IsActivated() const { return _isActivated; }  // false also while its pool only makes it
    /// From now on it is where the emitter is, until it returns.
    void AttachTo(Transform* emitter) { _emitterReference = emitter; }
    /// The element vanishes at once, and can be taken again one frame later. Once for each time that it was taken.
    void ReturnElement();

    virtual void OnRetrieved() {}
    virtual void OnReturned() {}

protected:
    void OnLateUpdate() override;
    /// Undoes what its last user did to it.
    virtual void ResetTo(const AbstractPoolableElement& prefab);

private:
    friend class PoolContainer;
    Task<> JoinPoolNextFrame();
    bool Leave();  // from here on it is nobody's; false: it was so before

    Ref<PoolContainer> _pool;
    const AbstractPoolableElement* _prefab = nullptr;
    bool _isActivated = false;
    Ref<Transform> _emitterReference;

    DESCRIBED(AbstractPoolableElement)
};

/// Calls an element back after a time. The runner is taken on first need.
class PoolableLifetime {
public:
    PoolableLifetime() = default;
    PoolableLifetime(const PoolableLifetime&) = delete;
    PoolableLifetime& operator=(const PoolableLifetime&) = delete;
    void Start(AbstractPoolableElement& element, float seconds, bool useRealTime);  // below 0: never
    void Stop();
    void Release();

private:
    ICoroutineContainer* _coroutine = nullptr;
};

/// An element that returns by itself after its time, or when it is switched off from outside.
class LifetimePoolableElement : public AbstractPoolableElement {
public:
    float lifetime = 0;        // s; negative: it stays until somebody returns it
    bool useRealTime = false;  // counted while the game is paused, too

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
