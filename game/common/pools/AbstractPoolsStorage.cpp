/*
 * Looks up pools in two steps, by element class and then by key. Find gives nullptr if either is
 * unknown, Get throws instead; the map keeps ownership of the pools.
 */
#include "game/common/pools/AbstractPoolsStorage.h"

#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"

namespace game {

PoolContainer* AbstractPoolsStorage::Find(const std::type_info& kind, const std::string& key) {
    PoolsByTag* pools = Pools.Find(kind);
    auto* pool = pools == nullptr ? nullptr : pools->Find(key);
    return pool == nullptr ? nullptr : pool->get();
}

PoolContainer& AbstractPoolsStorage::Get(const std::type_info& kind, const std::string& key) {
    if (PoolContainer* pool = Find(kind, key)) return *pool;
    throw KeyNotFoundError("There is no pool of " + ShortNameOf(kind) + " with the key " + key);
}

}  // namespace game
