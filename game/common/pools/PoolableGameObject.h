/*
 * Provides the components that let a scene object live in an asynchronous pool. InitPool stores
 * the pool and ReturnAsync later hands the object back to it, so InitPool has to come first. The
 * derived class adds how the object is shown.
 */
#pragma once
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "game/common/pools/IAsyncPool.h"

namespace engine {
class Renderer;
}

namespace game {

class IStaticCustomLodObserver;

class AbstractPoolableGameObject : public Component, public IPoolable {
public:
    void InitPool(IAsyncPool* pool) override { _pool = pool; }
    Task<> ReturnAsync() override { return _pool->ReturnInstanceAsync(&Object()); }
    void Deactivate() override { Object().SetActive(false); }
    void OnRetrieved() override {}
    void OnReturned() override {}
    Bounds GetBounds() const;  // of its renderers, in world space
    const std::vector<Ref<Renderer>>& Renderers() const { return _renderers; }

private:
    // Entries can be empty; GetBounds skips those, and users of Renderers() have to do the same.
    std::vector<Ref<Renderer>> _renderers;
    // Not owned, and null until InitPool.
    IAsyncPool* _pool = nullptr;

    DESCRIBED(AbstractPoolableGameObject)
};

/// If the object has an IStaticCustomLodObserver, that decides when it is shown.
class PoolableGameObject : public AbstractPoolableGameObject {
public:
    void Activate() override;
    void Deactivate() override;

    DESCRIBED(PoolableGameObject)
};

}  // namespace game
