#pragma once
#include <algorithm>
#include <iterator>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "game/common/configs/ConfigurationException.h"

namespace game {
using namespace engine;

/// The item that matches, or nullptr. Keys are unique, so two matches are an error.
template <class List, class Matches> auto TryFindSingle(List& list, Matches matches) -> decltype(&*std::begin(list)) {
    auto found = std::find_if(std::begin(list), std::end(list), matches);
    if (found == std::end(list)) return nullptr;
    if (std::find_if(std::next(found), std::end(list), matches) != std::end(list)) {
        throw InvalidOperationError("Sequence contains more than one matching element");
    }
    return &*found;
}
/// The message is given the record's class and the key.
template <class List, class Matches, class Key>
auto& FindSingle(List& list, Matches matches, const char* message, const char* record, const Key& key) {
    auto* found = TryFindSingle(list, matches);
    if (found == nullptr) throw ConfigurationException(Format(message, record, key));
    return *found;
}

}  // namespace game
