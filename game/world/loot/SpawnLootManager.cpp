/*
 * Finds the pool for a kind and key, then either throws one of its pickups or fills it ahead of
 * time. The typed templates of the interface end in these two methods.
 */
#include "game/world/loot/SpawnLootManager.h"

#include <vector>

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/pools/PoolsStorage.h"
#include "game/units/loot/Throwable.h"

namespace game {

BINDING(SpawnLootManager) { builder.BindInterfacesTo<SpawnLootManager>(); }

SpawnLootManager::SpawnLootManager(PoolsStorage* poolsStorage)
    : _poolsStorage(AssertUtils::NotNull(poolsStorage, "poolsStorage")) {}

Throwable* SpawnLootManager::SpawnThrowable(const std::type_info& kind, const std::string& throwableKey,
                                            Transform* target) {
    PoolContainer* pool = _poolsStorage.Find(kind, throwableKey);
    // A missing pool gives nullptr, which is passed on to the caller.
    auto* throwable = pool ? pool->RetrieveElement<Throwable>() : nullptr;
    if (throwable) throwable->Throw(target);
    return throwable;
}

void SpawnLootManager::PrewarmThrowable(const std::type_info& kind, const std::string& throwableKey, int count) {
    PoolContainer* pool = _poolsStorage.Find(kind, throwableKey);
    if (!pool) return;
    std::vector<Throwable*> taken;
    for (int i = 0; i < count; ++i) taken.push_back(pool->RetrieveElement<Throwable>());
    // Returned only once all are taken; giving each back within the loop would let the pool hand
    // out the same one again.
    for (Throwable* throwable : taken) pool->ReturnElement(throwable);
}

}  // namespace game
