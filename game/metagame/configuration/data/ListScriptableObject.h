/*
 * Wraps a vector so that an asset can be looped over, indexed and counted like a plain list.
 */
#pragma once
#include <cstddef>
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// An ordered list that is an asset.
template <class T> struct ListScriptableObject {
    using ListItem = T;
    std::vector<T> Items;

    auto begin() { return Items.begin(); }
    auto end() { return Items.end(); }
    auto begin() const { return Items.begin(); }
    auto end() const { return Items.end(); }
    // Goes through `at`, so an index outside the list throws `std::out_of_range` instead of
    // reading past the end.
    T& operator[](std::size_t index) { return Items.at(index); }
    const T& operator[](std::size_t index) const { return Items.at(index); }
    int Count() const { return static_cast<int>(Items.size()); }
};

}  // namespace game
