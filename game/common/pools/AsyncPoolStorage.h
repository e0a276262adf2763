#pragma once
#include <memory>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/container/Implements.h"
#include "engine/container/ServiceKey.h"
#include "game/common/pools/IAsyncPool.h"

namespace game {

/// Finds asynchronous pools by their kind of object and a tag.
class IAsyncPoolStorage {
public:
    virtual ~IAsyncPoolStorage() = default;
    template <class T> void Add(std::shared_ptr<IAsyncPool> pool, const std::string& tag) {
        Add(KeyOf<T>(), std::move(pool), tag);  // an error if there already is one
    }
    template <class T> IAsyncPool* Get(const std::string& tag) { return Get(KeyOf<T>(), tag); }  // an error if missing

protected:
    virtual void Add(ServiceKey kind, std::shared_ptr<IAsyncPool> pool, const std::string& tag) = 0;
    virtual IAsyncPool* Get(ServiceKey kind, const std::string& tag) = 0;
};

class AsyncPoolStorage final : public Implements<IAsyncPoolStorage> {
protected:
    void Add(ServiceKey kind, std::shared_ptr<IAsyncPool> pool, const std::string& tag) override;
    IAsyncPool* Get(ServiceKey kind, const std::string& tag) override;

private:
    OrderedMap<ServiceKey, OrderedMap<std::string, std::shared_ptr<IAsyncPool>>> _pools;
};

}  // namespace game
