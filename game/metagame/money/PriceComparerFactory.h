#pragma once
#include <functional>
#include <memory>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

class IPrice;

enum class SortOrder { Ascending, Descending, Random };
DESCRIBE_ENUM(SortOrder, Ascending, Descending, Random)

/// Below, equal to or above 0, as the first comes before the second; by their cash alone.
using PriceComparer = std::function<int(const IPrice* a, const IPrice* b)>;

struct PriceComparerFactory {
    /// The random one contradicts itself: no sort of the standard library takes it.
    static PriceComparer Create(SortOrder sortOrder);
};

}  // namespace game
