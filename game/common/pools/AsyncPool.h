/*
 * Declares a pool that makes copies of one prefab through the factory and keeps them for reuse.
 * The interface's GetInstanceAsync reaches GetInstance here, and _activeInstances records for each
 * copy whether it is in use.
 */
#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Ref.h"
#include "game/common/pools/IAsyncPool.h"

namespace game {

class IGameObjectFactory;

class AsyncPool final : public Lifetime, public IAsyncPool {
public:
    AsyncPool(IGameObjectFactory* factory, Transform* parent, const SceneObject& prefab, bool injectDependency);

    Transform* Parent() const { return _parent.Get(); }  // of all its objects
    Task<> LoadAsset() override;
    Task<> Prewarm(int instancesCount) override;
    Task<> TryUnloadAsset() override;
    Task<> ReturnInstanceAsync(SceneObject* instance) override;

private:
    SceneObject& GetInstance(Vector3 position, Quaternion rotation) override;
    SceneObject& Instantiate();
    void PutAway(SceneObject& instance);
    void DropDestroyed();

    IGameObjectFactory* _factory;
    Ref<Transform> _parent;
    std::string _parentName;
    // Held by reference and not copied, so the prefab has to outlive the pool.
    const SceneObject& _prefab;
    bool _injectDependency;
    std::vector<Ref<SceneObject>> _pool;
    std::unordered_map<Ref<SceneObject>, bool> _activeInstances;  // all its objects; true: in use
};

}  // namespace game
