#include "game/metagame/money/PriceComparerFactory.h"

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"

namespace game {

namespace {

int CashOf(const IPrice& price) {  // 0 if it has no cash part
    auto* resources = dynamic_cast<const ResourcePrice*>(&price);
    auto cash = resources == nullptr ? nullptr : resources->FindResource<Cash>();
    return cash == nullptr ? 0 : cash->Amount();
}
int CompareAscending(const IPrice* a, const IPrice* b) {
    if (a == nullptr || b == nullptr) return (a != nullptr) - (b != nullptr);
    int cashOfA = CashOf(*a), cashOfB = CashOf(*b);
    return (cashOfA > cashOfB) - (cashOfA < cashOfB);
}
int CompareDescending(const IPrice* a, const IPrice* b) { return CompareAscending(b, a); }
int CompareAtRandom(const IPrice*, const IPrice*) { return RandomServiceProvider::GetDefault()->Range(-1, 2); }

}  // namespace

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
