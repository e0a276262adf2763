/*
 * Compares prices by the sum of their cash and safe cash, and hands out the comparison for a sort
 * order. Descending is ascending with the arguments swapped, and random ignores both prices.
 */
#include "game/metagame/money/PriceComparerFactory.h"

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"

namespace game {

namespace {

// Returns 64 bits so that CashOf can add two large amounts, such as 2000000000 twice, without
// overflow.
template <class Kind> std::int64_t AmountOf(const ResourcePrice& price) {
    const auto resource = price.FindResource<Kind>();
    return resource == nullptr ? 0 : resource->Amount();
}
int CompareAscending(const IPrice* a, const IPrice* b) {
    // A null price comes before any other and equals another null; in descending order it
    // therefore comes last.
    if (a == nullptr || b == nullptr) return (a != nullptr) - (b != nullptr);
    const std::int64_t cashOfA = PriceComparerFactory::CashOf(a), cashOfB = PriceComparerFactory::CashOf(b);
    // Gives -1, 0 or 1: 300 against 500 is 0 - 1 = -1. Returning the plain difference would narrow
    // 64 bits to int.
    return (cashOfA > cashOfB) - (cashOfA < cashOfB);
}
int CompareDescending(const IPrice* a, const IPrice* b) { return CompareAscending(b, a); }
int CompareAtRandom(const IPrice*, const IPrice*) { return RandomServiceProvider::GetDefault()->Range(-1, 2); }

}  // namespace

std::int64_t PriceComparerFactory::CashOf(const IPrice* price) {
    const auto* resources = dynamic_cast<const ResourcePrice*>(price);
    return resources == nullptr ? 0 : AmountOf<Cash>(*resources) + AmountOf<SafeCash>(*resources);
}

PriceComparer PriceComparerFactory::Create(SortOrder sortOrder) {
    switch (sortOrder) {
        case SortOrder::Ascending:
            return &CompareAscending;
        case SortOrder::Descending:
            return &CompareDescending;
        case SortOrder::Random:
            return &CompareAtRandom;
    }
    throw NotImplementedError(Format("The sort order of type {0} is not supported yet.", static_cast<int>(sortOrder)));
}

}  // namespace game
