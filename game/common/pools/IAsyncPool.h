#pragma once
#include "engine/base/Quaternion.h"
#include "engine/loop/Task.h"
#include "engine/scene/SceneObject.h"

namespace game {
using namespace engine;

class IAsyncPool;

/// A component on the root of an object that comes from an asynchronous pool.
class IPoolable {
public:
    virtual ~IPoolable() = default;
    virtual void InitPool(IAsyncPool* pool) = 0;
    virtual Task<> ReturnAsync() = 0;  // call this instead of destroying it
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;
    virtual void OnRetrieved() = 0;
    virtual void OnReturned() = 0;
};

/// Whole objects of the world that get reused. The returned tasks have already ended.
class IAsyncPool {
public:
    virtual ~IAsyncPool() = default;
    virtual Task<> LoadAsset() = 0;
    virtual Task<> Prewarm(int instancesCount) = 0;  // creates objects until there are this many in total
    virtual Task<> TryUnloadAsset() = 0;
    /// Returns an object, placed and active; nullptr if the pool's objects have no such component.
    template <class TResult> Task<TResult*> GetInstanceAsync(Vector3 position, Quaternion rotation) {
        TaskSource<TResult*> result;
        SceneObject& instance = GetInstance(position, rotation);
        if constexpr (std::is_same_v<TResult, SceneObject>) {
            result.TrySetResult(&instance);
        } else {
            result.TrySetResult(instance.Get<TResult>());
        }
        return result.GetTask();
    }
    virtual Task<> ReturnInstanceAsync(SceneObject* instance) = 0;

protected:
    virtual SceneObject& GetInstance(Vector3 position, Quaternion rotation) = 0;
};

}  // namespace game
