/*
 * Implements picking, shuffling and looping as templates over lists with contiguous storage, and
 * leaves the arithmetic on weights and loop types to private functions that see only plain
 * vectors. For those, the templates collect the weights or loop types through the caller's
 * function, get an index back and turn it into a pointer with At. Randomness comes only from the
 * service passed in, so its draws determine the result. The list has to outlive the pointers
 * returned.
 */
#pragma once
#include <algorithm>
#include <functional>
#include <set>
#include <vector>

#include "game/common/AssertUtils.h"
#include "game/common/LoopType.h"
#include "game/common/random/IRandomService.h"

namespace game {

/// Picks from, shuffles and loops over lists. Elements are returned as pointers into the list, nullptr: none.
struct EnumerableExtensions {
    // Goes through std::data, so it works for arrays and vectors alike, and a const list gives
    // const elements.
    template <class List> using ElementOf = std::remove_reference_t<decltype(*std::data(std::declval<List&>()))>;

    template <class List, class Predicate> static int FindIndex(const List& collection, Predicate predicate) {
        for (std::size_t i = 0; i < std::size(collection); ++i) {
            if (predicate(collection[i])) return static_cast<int>(i);
        }
        return -1;
    }

    template <class List>
    static ElementOf<const List>* SelectRandom(const List& collection, IRandomService* randomService) {
        AssertUtils::NotNull(randomService, "randomService");
        int count = static_cast<int>(std::size(collection));
        // An empty list returns before the draw, so the service is never asked for a number from
        // an empty range.
        return count < 1 ? nullptr : At(collection, randomService->Range(0, count));
    }
    /// Only considers elements that the selector accepts.
    template <class List, class Selector> static ElementOf<const List>* SelectRandom(const List& collection,
                                                                                     Selector selector,
                                                                                     IRandomService* randomService) {
        AssertUtils::NotNull(randomService, "randomService");
        std::vector<ElementOf<const List>*> selected;
        for (auto& element : collection) {
            if (selector(element)) selected.push_back(&element);
        }
        // The draw is among pointers, so its result points into the local vector and must be
        // dereferenced before that goes. The element itself lies in the caller's list.
        auto* found = SelectRandom(selected, randomService);
        return found == nullptr ? nullptr : *found;
    }
    /// Picks `count` different elements in the order drawn; if there are no more than that, all in their own order.
    template <class List> static std::vector<ElementOf<const List>*> SelectRandom(const List& collection,
                                                                                  IRandomService* randomService,
                                                                                  int count) {
        AssertUtils::NotNull(randomService, "randomService");
        std::vector<ElementOf<const List>*> result;
        int all = static_cast<int>(std::size(collection));
        if (count >= all) {
            for (auto& element : collection) result.push_back(&element);
            return result;
        }
        std::set<int> used;
        // An index drawn before is refused by the set and drawn again. There is an unused one left
        // each time, because count is below the list's size here. A count of zero or less gives an
        // empty result.
        while (static_cast<int>(used.size()) < count) {
            int index = randomService->Range(0, all);
            if (used.insert(index).second) result.push_back(At(collection, index));
        }
        return result;
    }

    template <class List, class Weight>
    static ElementOf<const List>* SelectWeightedRandom(const List& collection, Weight weightSelector,
                                                       IRandomService* randomService) {
        AssertUtils::NotNull(randomService, "randomService");
        std::vector<int> weights;
        for (auto& element : collection) weights.push_back(weightSelector(element));
        // Unlike in SelectRandom, an empty list is an error here and not nullptr, and so is a
        // total weight of 0.
        int index = WeightedIndex(weights, *randomService);
        return index < 0 ? nullptr : At(collection, index);
    }
    /// Picks `count` different elements in the order drawn. If fewer have a weight, returns those in their own order.
    template <class List, class Weight>
    static std::vector<ElementOf<const List>*> SelectWeightedRandom(const List& collection, Weight weightSelector,
                                                                    IRandomService* randomService, int count) {
        AssertUtils::NotNull(randomService, "randomService");
        std::vector<ElementOf<const List>*> rest, result;
        std::vector<int> weights;
        for (auto& element : collection) {
            int weight = weightSelector(element);
            if (weight == 0) continue;
            rest.push_back(&element);
            weights.push_back(weight);
        }
        // With weights 3, 0, 1 and a count of 3, two elements remain and are returned without a
        // draw; a count of 2 goes on to draw both, so the heavier one tends to come first. Past
        // this line there is at least one weight left for each draw.
        if (static_cast<int>(rest.size()) < count) return rest;
        while (static_cast<int>(result.size()) < count) {
            int index = WeightedIndex(weights, *randomService);
            if (index < 0) continue;  // only with negative weights
            result.push_back(rest[static_cast<std::size_t>(index)]);
            // Both lists lose the same position, so that each weight stays beside its element.
            rest.erase(rest.begin() + index);
            weights.erase(weights.begin() + index);
        }
        return result;
    }

    template <class List> static auto Shuffle(const List& collection, IRandomService* randomService) {
        AssertUtils::NotNull(randomService, "randomService");
        std::vector<std::remove_const_t<ElementOf<const List>>> result(std::begin(collection), std::end(collection));
        for (std::size_t n = result.size(); n > 1; --n) {
            // Position n - 1 gets one of the first n elements, possibly its own, and is then
            // settled. Four elements take three draws, over 4, 3 and 2 positions.
            auto k = static_cast<std::size_t>(randomService->Range(0, static_cast<int>(n)));
            if (k != n - 1) std::swap(result[n - 1], result[k]);
        }
        return result;
    }

    /// The entry for a level, counted from 1: first all entries except those for repetitions only, then all except
    /// those for the first pass only, over and over. An error if there is none.
    template <class List, class TypeOfEntry>
    static ElementOf<const List>& GetElementInLoop(const List& dataset, int levelNumber, TypeOfEntry loopTypeProvider) {
        std::vector<LoopType> types;
        for (auto& entry : dataset) types.push_back(loopTypeProvider(entry));
        return *At(dataset, IndexInLoop(types, levelNumber));
    }
    /// Skips the first pass once it has been completed.
    template <class List, class TypeOfEntry>
    static ElementOf<const List>& GetElementInLoop(const List& dataset, bool isLoopCompletedOnce, int levelNumber,
                                                   TypeOfEntry loopTypeProvider) {
        // Adds the length of the first pass: if two entries belong to it, level 1 is looked up as
        // level 3, the first of the repetitions.
        if (isLoopCompletedOnce) {
            levelNumber += static_cast<int>(std::count_if(std::begin(dataset), std::end(dataset), [&](auto& entry) {
                return loopTypeProvider(entry) != LoopType::RepeatOnly;
            }));
        }
        return GetElementInLoop(dataset, levelNumber, loopTypeProvider);
    }
    template <class List> static ElementOf<const List>& GetLoopedElement(const List& dataset, int levelNumber) {
        int count = static_cast<int>(std::size(dataset));
        AssertUtils::Greater(count, "dataset count", 0, "zero");
        AssertUtils::GreaterOrEqual(levelNumber, "levelNumber", 0, "zero");
        // Counts from 0, unlike GetElementInLoop: with three entries, level 2 gives the last one,
        // level 3 the first again and level 4 index 1.
        return *At(dataset, levelNumber % count);
    }

private:
    template <class List> static ElementOf<const List>* At(const List& list, int index) {
        return std::data(list) + index;
    }
    static int WeightedIndex(const std::vector<int>& weights, IRandomService& randomService);
    static int IndexInLoop(const std::vector<LoopType>& types, int levelNumber);
};

}  // namespace game
