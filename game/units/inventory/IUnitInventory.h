#pragma once

namespace game {

class UnitInventoryItemConfig;

/// The clothes on a skin.
class IUnitInventory {
public:
    virtual ~IUnitInventory() = default;
    virtual void EquipClothes(const UnitInventoryItemConfig& itemConfig) = 0;
};

}  // namespace game
