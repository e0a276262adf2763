#pragma once
#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>

#include "engine/base/Owned.h"
#include "game/ui/binding/IViewModel.h"

namespace game {

/// A view-model class as the providers and factories know it.
struct ModelType {
    const std::type_info& Info;
    std::shared_ptr<IViewModel> (*Make)();  // nullptr: it needs arguments
    std::string Name() const;               // without its namespace
};

template <class T> const ModelType& ModelTypeOf() {
    static const ModelType type{typeid(T), [] {
                                    if constexpr (std::is_default_constructible_v<T>) {
                                        return +[]() -> std::shared_ptr<IViewModel> { return MakeShared<T>(); };
                                    } else {
                                        return static_cast<std::shared_ptr<IViewModel> (*)()>(nullptr);
                                    }
                                }()};
    return type;
}

}  // namespace game
