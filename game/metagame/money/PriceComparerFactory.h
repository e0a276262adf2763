#pragma once
#include <cstdint>
#include <functional>
#include <memory>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

class IPrice;

enum class SortOrder { Ascending, Descending, Random };
DESCRIBE_ENUM(SortOrder, Ascending, Descending, Random)

/// Negative, zero or positive if the first comes before, with or after the second. Only their cash counts.
using PriceComparer = std::function<int(const IPrice* a, const IPrice* b)>;

struct PriceComparerFactory {
    /// Whether it is carried or kept in the safe; 0 if the price has no cash part.
    static std::int64_t CashOf(const IPrice* price);
    /// The random order is inconsistent, so it must not be passed to a standard sort.
    static PriceComparer Create(SortOrder sortOrder);
};

}  // namespace game
