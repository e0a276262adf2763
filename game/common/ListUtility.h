#pragma once
#include <algorithm>
#include <iterator>
#include <set>
#include <utility>
#include <vector>

#include "engine/base/Random.h"
#include "engine/container/EntryPoints.h"

namespace game {
using namespace engine;

struct ListUtility {
    template <class List> static void Shuffle(List& list) {
        for (auto n = static_cast<int>(std::size(list)); n > 1; --n) {
            std::iter_swap(std::begin(list) + n - 1, std::begin(list) + Random::Range(0, n));
        }
    }
    /// Moves the last elements to the front.
    template <class List> static void MoveForward(List& list, int steps) {
        auto count = static_cast<int>(std::size(list));
        if (count > 0 && steps > 0) std::rotate(std::begin(list), std::end(list) - steps % count, std::end(list));
    }
    static void DisposeAndClear(std::vector<IDisposable*>& list) {
        for (std::size_t i = 0; i < list.size(); ++i) list[i]->Dispose();  // others may be added meanwhile
        list.clear();
    }
    static void DisposeAndClear(std::set<IDisposable*>& set) {
        for (IDisposable* each : set) each->Dispose();
        set.clear();
    }
};

}  // namespace game
