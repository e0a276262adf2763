#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/city/police/PoliceCategoryId.h"
#include "game/common/Ids.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {
using namespace engine;

struct CarConfiguration;

class IPoliceCategoryConfig {
public:
    virtual ~IPoliceCategoryConfig() = default;
    virtual const GameObjectAssetId& RopeAssetId() const = 0;
    virtual const OrderedMap<int, GameObjectAssetId>& BlockPostsForLines() const = 0;
    virtual std::span<const CarConfiguration* const> GetCars(const PoliceCategoryId& category) const = 0;
    virtual std::span<const UnitBlueprintConfig> GetUnits(const PoliceCategoryId& category) const = 0;
    virtual std::span<const GameObjectAssetId> GetHelicopters(const PoliceCategoryId& category) const = 0;
};
struct PoliceCategoryConfig : IPoliceCategoryConfig {
    using Implemented = InterfaceList<IPoliceCategoryConfig>;
    const GameObjectAssetId& RopeAssetId() const override { return ropeAssetId; }
    const OrderedMap<int, GameObjectAssetId>& BlockPostsForLines() const override { return blockPostsForLines; }
    std::span<const CarConfiguration* const> GetCars(const PoliceCategoryId& category) const override;
    std::span<const UnitBlueprintConfig> GetUnits(const PoliceCategoryId& category) const override;
    std::span<const GameObjectAssetId> GetHelicopters(const PoliceCategoryId& category) const override;

    std::vector<std::string> CategoryNames;
    GameObjectAssetId ropeAssetId;  // for officers descending from a helicopter
    OrderedMap<PoliceCategoryId, std::vector<const CarConfiguration*>> CarSet;
    OrderedMap<PoliceCategoryId, std::vector<UnitBlueprintConfig>> UnitSet;
    OrderedMap<PoliceCategoryId, std::vector<GameObjectAssetId>> HelicopterSet;
    OrderedMap<int, GameObjectAssetId> blockPostsForLines;  // by a road's number of lanes in both directions together

    DESCRIBED(PoliceCategoryConfig)
};

}  // namespace game
