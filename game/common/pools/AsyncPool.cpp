/*
 * Keeps instances of one prefab for reuse. _activeInstances records the instances made here, with
 * true for those handed out and false for those put away; _pool holds only the latter. GetInstance
 * takes from _pool or makes a new one, and ReturnInstanceAsync puts it back. The work is done
 * within the call, so the returned tasks are already complete.
 */
#include "game/common/pools/AsyncPool.h"

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "game/common/assets/IGameObjectFactory.h"

namespace game {
namespace {

Task<> Done() {
    TaskSource<> source;
    source.TrySetResult();
    return source.GetTask();
}

// A doomed object counts as gone even if its reference isn't null yet.
bool IsGone(const Ref<SceneObject>& instance) { return !instance || instance->IsDoomed(); }

}  // namespace

// parent must not be null, since its name is read here.
AsyncPool::AsyncPool(IGameObjectFactory* factory, Transform* parent, const SceneObject& prefab, bool injectDependency)
    : _factory(factory),
      _parent(parent),
      _parentName(parent->Object().Name()),
      _prefab(prefab),
      _injectDependency(injectDependency) {}

Task<> AsyncPool::LoadAsset() { return Done(); }  // templates are always loaded
Task<> AsyncPool::TryUnloadAsset() { throw NotImplementedError("Templates of pools can't be unloaded"); }

Task<> AsyncPool::Prewarm(int instancesCount) {
    DropDestroyed();
    // Instances in use count too: with 3 known, Prewarm(5) makes 2.
    for (int made = static_cast<int>(_activeInstances.size()); made < instancesCount; ++made) PutAway(Instantiate());
    return Done();
}

SceneObject& AsyncPool::Instantiate() {
    SceneObject* instance = _factory->Instantiate(_prefab, _parent.Get(), _injectDependency);
    if (auto* poolable = instance->Get<IPoolable>()) poolable->InitPool(this);
    // It isn't in _pool yet: the caller either puts it away or hands it out.
    _activeInstances[instance] = false;
    return *instance;
}

void AsyncPool::PutAway(SceneObject& instance) {
    _activeInstances[&instance] = false;
    if (auto* poolable = instance.Get<IPoolable>()) {
        // The callback comes before Deactivate, just as OnRetrieved comes after Activate, so both
        // run between the two.
        poolable->OnReturned();
        poolable->Deactivate();
        instance.GetTransform().SetParent(_parent.Get());
    }
    _pool.emplace_back(&instance);
}

SceneObject& AsyncPool::GetInstance(Vector3 position, Quaternion rotation) {
    while (!_pool.empty() && IsGone(_pool.back())) _pool.pop_back();
    SceneObject* instance;
    if (_pool.empty()) {
        DropDestroyed();
        instance = &Instantiate();
    } else {
        instance = _pool.back().Get();
        _pool.pop_back();
    }
    _activeInstances[instance] = true;
    if (auto* poolable = instance->Get<IPoolable>()) {
        // The pose is set before activation, so the instance doesn't appear at its old place.
        instance->GetTransform().SetPose(position, rotation);
        poolable->Activate();
        poolable->OnRetrieved();
    }
    return *instance;
}

Task<> AsyncPool::ReturnInstanceAsync(SceneObject* instance) {
    auto known = _activeInstances.find(instance);
    // An unknown instance or a second return is only logged; neither changes the pool.
    if (known == _activeInstances.end()) {
        Log::Error("Instance (" + instance->Name() + ") not managed by pool (" + _parentName + ")");
    } else if (!known->second) {
        Log::Warning("Instance (" + instance->Name() + ") was returned twice to pool (" + _parentName + ")");
    } else {
        PutAway(*instance);
    }
    return Done();
}

void AsyncPool::DropDestroyed() {
    std::erase_if(_pool, &IsGone);
    std::erase_if(_activeInstances, [](const auto& entry) { return IsGone(entry.first); });
}

}  // namespace game
