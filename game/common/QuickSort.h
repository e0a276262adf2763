#pragma once
#include <algorithm>
#include <iterator>

namespace game {

/// Sorts in place without allocating; equal elements keep their order. The comparison returns a negative number, 0 or a
/// positive one.
struct QuickSort {
    template <class List, class Comparison> static void Sort(List& list, Comparison comparison) {
        Sort(list, comparison, 0, static_cast<int>(std::size(list)));
    }
    /// Sorts from index `from` up to, but excluding, `to`.
    template <class List, class Comparison> static void Sort(List& list, Comparison comparison, int from, int to) {
        auto isLess = [&](const auto& a, const auto& b) { return comparison(a, b) < 0; };
        SortRange(std::begin(list) + from, std::begin(list) + to, isLess);
    }

private:
    static constexpr int FewElements = 12;

    template <class At, class IsLess> static void SortRange(At from, At to, const IsLess& isLess) {
        if (to - from < FewElements) {
            for (At next = from; next != to; ++next) {
                for (At at = next; at != from && isLess(*at, at[-1]); --at) std::iter_swap(at, at - 1);
            }
            return;
        }
        At middle = from + (to - from) / 2;
        SortRange(from, middle, isLess);
        SortRange(middle, to, isLess);
        Merge(from, middle, to, isLess);
    }

    /// Halves the longer of two sorted runs, finds the matching place in the other, and swaps everything in between.
    template <class At, class IsLess> static void Merge(At from, At middle, At to, const IsLess& isLess) {
        while (from != middle && middle != to) {
            if (to - from == 2) {
                if (isLess(*middle, *from)) std::iter_swap(from, middle);
                return;
            }
            At firstCut, secondCut;
            if (middle - from > to - middle) {
                firstCut = from + (middle - from) / 2;
                secondCut = std::lower_bound(middle, to, *firstCut, isLess);
            } else {
                secondCut = middle + (to - middle) / 2;
                firstCut = std::upper_bound(from, middle, *secondCut, isLess);
            }
            At newMiddle = std::rotate(firstCut, middle, secondCut);
            Merge(from, firstCut, newMiddle, isLess);
            from = newMiddle;
            middle = secondCut;
        }
    }
};

}  // namespace game
