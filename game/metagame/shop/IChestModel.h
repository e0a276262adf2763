#pragma once

namespace game {

class ChestDropResult;
class Inventory;
struct ChestId;

/// Opens the player's chests. The caller grants their contents.
class IChestModel {
public:
    virtual ~IChestModel() = default;
    virtual ChestDropResult Open(Inventory& inventory, ChestId chestId) = 0;
    virtual bool CanOpen(Inventory& inventory, ChestId chestId) = 0;
};

}  // namespace game
