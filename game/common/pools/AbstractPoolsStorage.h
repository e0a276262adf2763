#pragma once
#include <memory>
#include <typeindex>

#include "engine/base/OrderedMap.h"
#include "game/common/pools/PoolContainer.h"

namespace game {

/// Pools, found by tag and the exact class of their elements.
class AbstractPoolsStorage : public Lifetime {
public:
    /// nullptr if there is no such pool; the other functions throw an error.
    template <class T> T* RetrieveElement(const std::string& key, const std::function<void(T*)>& preCreate = nullptr) {
        PoolContainer* pool = Find(typeid(T), key);
        return pool == nullptr ? nullptr : pool->RetrieveElement<T>(preCreate);
    }
    void ReturnElement(AbstractPoolableElement* element, const std::string& key) {
        Get(typeid(*element), key).ReturnElement(element);
    }
    template <class T> void ReturnElements(const std::string& key) { Get(typeid(T), key).ReturnAllElements(); }
    template <class T> std::vector<T*> GetActiveElements(const std::string& key) {
        return Get(typeid(T), key).template GetActiveElements<T>();
    }
    template <class T> void DestroyElements(const std::string& key) { Get(typeid(T), key).DestroyElements(); }

    PoolContainer* Find(const std::type_info& kind, const std::string& key);  // nullptr: none

protected:
    AbstractPoolsStorage() = default;
    ~AbstractPoolsStorage() = default;
    PoolContainer& Get(const std::type_info& kind, const std::string& key);

    using PoolsByTag = OrderedMap<std::string, std::unique_ptr<PoolContainer>>;
    OrderedMap<std::type_index, PoolsByTag> Pools;
};

}  // namespace game
