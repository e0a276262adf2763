#pragma once
#include <span>
#include <string>
#include <typeinfo>

#include "game/common/Ids.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class Throwable;

/// Takes pickups from their pools and throws them out. T is the kind of pickup, such as CollectableLoot; nullptr if it
/// has no pool.
class ISpawnLootManager {
public:
    virtual ~ISpawnLootManager() = default;
    template <class T> T* SpawnResource(Transform* target) {
        return SpawnThrowable<T>("CollectableStaticResource", target);
    }
    template <class T> T* SpawnThrowable(const std::string& throwableKey, Transform* target) {
        return static_cast<T*>(SpawnThrowable(typeid(T), throwableKey, target));
    }
    /// Makes sure that at least this many are available.
    template <class T> void PrewarmThrowable(const std::string& throwableKey, int count) {
        PrewarmThrowable(typeid(T), throwableKey, count);
    }
    /// This many for each weapon.
    template <class T>
    void PrewarmThrowable(const std::string& throwableKey, int count, std::span<const WeaponId> weaponIds) {
        PrewarmThrowable(typeid(T), throwableKey, count * static_cast<int>(weaponIds.size()));
    }

protected:
    virtual Throwable* SpawnThrowable(const std::type_info& kind, const std::string& throwableKey,
                                      Transform* target) = 0;
    virtual void PrewarmThrowable(const std::type_info& kind, const std::string& throwableKey, int count) = 0;
};

}  // namespace game
