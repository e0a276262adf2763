#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/UnitInventory/CustomizationItemType.h"

namespace engine {
class Material;
class Mesh;
}  // namespace engine

namespace game {
using namespace engine;

struct ItemClothingConfig {
    const engine::Mesh* mesh = nullptr;
    std::vector<const Material*> materials;

    DESCRIBED(ItemClothingConfig)
};

class IUnitInventoryItemConfig {
public:
    virtual ~IUnitInventoryItemConfig() = default;
    virtual const std::string& Id() const = 0;
    virtual CustomizationItemType Type() const = 0;
};

/// A piece of clothing.
struct UnitInventoryItemConfig : IUnitInventoryItemConfig {
    const std::string& Id() const override { return id; }
    CustomizationItemType Type() const override { return type; }

    std::string id;
    CustomizationItemType type = CustomizationItemType::None;  // the place that it takes
    ItemClothingConfig clothes;                                // worn over the body
    ItemClothingConfig body;                                   // the part of the body that shows with it

    DESCRIBED(UnitInventoryItemConfig)
};

struct SuitConfig : IUnitInventoryItemConfig {
    const std::string& Id() const override { return id; }
    CustomizationItemType Type() const override { return CustomizationItemType::Suit; }

    std::string id;
    std::vector<UnitInventoryItemConfig> clothes;

    DESCRIBED(SuitConfig)
};

/// All that can be worn.
struct UnitInventorySetConfig {
    std::vector<std::shared_ptr<IUnitInventoryItemConfig>> inventoryItems;
    std::vector<std::shared_ptr<IUnitInventoryItemConfig>> suits;

    DESCRIBED(UnitInventorySetConfig)
};

}  // namespace game
