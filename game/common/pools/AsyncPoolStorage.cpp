#include "game/common/pools/AsyncPoolStorage.h"

#include "engine/base/Errors.h"
#include "game/common/Binding.h"

namespace game {

BINDING(AsyncPoolStorage) { builder.Bind<IAsyncPoolStorage, AsyncPoolStorage>(); }
namespace {

std::string ShortName(ServiceKey kind) {
    std::string name = NameOf(kind);
    return name.substr(name.rfind(':') + 1);
}

}  // namespace

void AsyncPoolStorage::Add(ServiceKey kind, std::shared_ptr<IAsyncPool> pool, const std::string& tag) {
    auto& known = _pools[kind][tag];
    if (known != nullptr) throw ArgumentError("Pool:" + ShortName(kind) + " with tag:" + tag + " already exist.");
    known = std::move(pool);
}

IAsyncPool* AsyncPoolStorage::Get(ServiceKey kind, const std::string& tag) {
    auto* pools = _pools.Find(kind);
    auto* pool = pools == nullptr ? nullptr : pools->Find(tag);
    if (pool == nullptr) throw ArgumentError("Not found async pool:" + ShortName(kind) + " with tag:" + tag + ".");
    return pool->get();
}

}  // namespace game
