#pragma once
#include <map>
#include <string>
#include <string_view>
#include <typeindex>

#include "engine/base/Errors.h"

namespace game {
using namespace engine;

/// Objects that an agent's actions work with, by name.
class AgentRuntimeDataProvider {
public:
    /// An error if nothing was ever set under this name, or something of another type.
    template <class T> T* Get(std::string_view key) const { return static_cast<T*>(Find(key, typeid(T))); }
    template <class T> void Set(std::string key, T* value) { _dataStorage[std::move(key)] = {value, typeid(T)}; }

private:
    struct Item {
        void* Value = nullptr;
        std::type_index Type = typeid(void);
    };
    void* Find(std::string_view key, std::type_index type) const;

    std::map<std::string, Item, std::less<>> _dataStorage;  // can be searched without copying the key
};

}  // namespace game
