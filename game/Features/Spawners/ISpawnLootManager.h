#pragma once
#include <string>

#include "engine/container/ServiceKey.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

struct Throwable;

/// Takes pickups from their pools and throws them out. T is the kind of pickup, such as CollectableLoot.
class ISpawnLootManager {
public:
    virtual ~ISpawnLootManager() = default;
    template <class T> T* SpawnResource(Transform* target) {
        return SpawnThrowable<T>("CollectableStaticResource", target);
    }
    template <class T> T* SpawnThrowable(const std::string& throwableKey, Transform* target) {
        return dynamic_cast<T*>(SpawnThrowable(KeyOf<T>(), throwableKey, target));
    }
    /// So that at least so many lie ready.
    template <class T> void PrewarmThrowable(const std::string& throwableKey, int count) {
        PrewarmThrowable(KeyOf<T>(), throwableKey, count);
    }

protected:
    virtual Throwable* SpawnThrowable(ServiceKey kind, const std::string& throwableKey, Transform* target) = 0;
    virtual void PrewarmThrowable(ServiceKey kind, const std::string& throwableKey, int count) = 0;
};

}  // namespace game
