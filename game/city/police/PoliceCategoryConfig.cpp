#include "game/city/police/PoliceCategoryConfig.h"

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "game/vehicles/CarConfiguration.h"

namespace game {

DESCRIBE(PoliceCategoryConfig, CategoryNames, ropeAssetId, CarSet, UnitSet, HelicopterSet, blockPostsForLines)

namespace {

template <class List>
const List& Find(const OrderedMap<PoliceCategoryId, List>& lists, const PoliceCategoryId& category, const char* kind) {
    if (const List* list = lists.Find(category)) {
        return *list;
    }
    throw KeyNotFoundError(Format("Police category {0} don't have {1}.", category.Text(), kind));
}

}  // namespace

std::span<const CarConfiguration* const> PoliceCategoryConfig::GetCars(const PoliceCategoryId& category) const {
    return Find(CarSet, category, "cars");
}

std::span<const UnitBlueprintConfig> PoliceCategoryConfig::GetUnits(const PoliceCategoryId& category) const {
    return Find(UnitSet, category, "units");
}

std::span<const GameObjectAssetId> PoliceCategoryConfig::GetHelicopters(const PoliceCategoryId& category) const {
    return Find(HelicopterSet, category, "helicopters");
}

}  // namespace game
