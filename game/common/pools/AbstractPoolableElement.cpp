/*
 * Moves pooled elements through their cycle: activated when taken, switched off on return, and
 * handed to the pool one frame later. _isActivated carries the state, and Leave clears it so that
 * a second return does nothing. PoolableLifetime triggers the same return after a delay, through a
 * coroutine container that it keeps between uses.
 */
#include "game/common/pools/AbstractPoolableElement.h"

#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/common/pools/PoolContainer.h"
#include "game/common/routines/CoroutineExtention.h"
#include "game/common/routines/CoroutineRunnerRoot.h"

namespace game {

void AbstractPoolableElement::Activate() {
    _isActivated = true;
    Object().SetActive(true);
}
void AbstractPoolableElement::Deactivate() { Object().SetActive(false); }
void AbstractPoolableElement::InitPool(PoolContainer* pool) { _pool = pool; }

void AbstractPoolableElement::OnLateUpdate() {
    if (_emitterReference) GetTransform().SetPose(_emitterReference->Position(), _emitterReference->Rotation());
}

void AbstractPoolableElement::ResetTo(const AbstractPoolableElement& prefab) {
    const Transform& source = prefab.GetTransform();
    GetTransform().SetLocalPose(source.LocalPosition(), source.LocalRotation());
    GetTransform().SetLocalScale(source.LocalScale());
}

bool AbstractPoolableElement::Leave() {
    _emitterReference = nullptr;
    return std::exchange(_isActivated, false);
}

void AbstractPoolableElement::ReturnElement() {
    // This comes before Deactivate because switching off a LifetimePoolableElement can call
    // ReturnElement again through OnDisabled; the cleared flag stops that second call.
    if (!Leave()) return;
    Deactivate();
    JoinPoolNextFrame().Forget();
}

Task<> AbstractPoolableElement::JoinPoolNextFrame() {
    co_await NextFrame{};
    // The pool is checked as well, since it can be gone after the wait.
    if (_pool && !_isActivated) _pool->ReturnElement(this);  // it may have been taken again
}

void PoolableLifetime::Start(AbstractPoolableElement& element, float seconds, bool useRealTime) {
    // Leaves before a container is requested, so elements without a time limit don't occupy one.
    if (seconds < 0) return;
    if (_coroutine == nullptr) _coroutine = CoroutineRunnerRoot::Instance().GetContainer();
    CoroutineExtention::Action giveBack{&element, &AbstractPoolableElement::ReturnElement};
    _coroutine->Start(useRealTime ? CoroutineExtention::WaitForRealTimeAndStart(seconds, giveBack)
                                  : CoroutineExtention::WaitAndStart(seconds, giveBack));
}
void PoolableLifetime::Stop() {
    if (_coroutine != nullptr) _coroutine->Stop();
}
void PoolableLifetime::Release() {
    // Clearing the pointer makes a second Release do nothing and lets a later Start get a new
    // container.
    if (ICoroutineContainer* coroutine = std::exchange(_coroutine, nullptr)) coroutine->Recycle();
}

DESCRIBE(AbstractPoolableElement)
DESCRIBE(LifetimePoolableElement, lifetime, useRealTime)

}  // namespace game
