/*
 * Registers pools in a map of maps, first by kind of object and then by tag, and looks them up
 * again. The same tag may be used for several kinds.
 */
#include "game/common/pools/AsyncPoolStorage.h"

#include "engine/base/Errors.h"
#include "game/common/Binding.h"
#include "game/common/ServiceName.h"

namespace game {

BINDING(AsyncPoolStorage) { builder.Bind<IAsyncPoolStorage, AsyncPoolStorage>(); }

void AsyncPoolStorage::Add(ServiceKey kind, std::shared_ptr<IAsyncPool> pool, const std::string& tag) {
    // A pair that is new yields a null pointer here, which marks it as free.
    auto& known = _pools[kind][tag];
    if (known != nullptr) throw ArgumentError("Pool:" + ShortNameOf(kind) + " with tag:" + tag + " already exist.");
    known = std::move(pool);
}

IAsyncPool* AsyncPoolStorage::Get(ServiceKey kind, const std::string& tag) {
    // Find adds no empty entry when the lookup fails, unlike indexing.
    auto* pools = _pools.Find(kind);
    auto* pool = pools == nullptr ? nullptr : pools->Find(tag);
    if (pool == nullptr) throw ArgumentError("Not found async pool:" + ShortNameOf(kind) + " with tag:" + tag + ".");
    return pool->get();
}

}  // namespace game
