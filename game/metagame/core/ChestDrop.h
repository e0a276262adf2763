/*
 * Keeps what a chest dropped until it is collected, one item at a time or all at once. Each item
 * has its own id, by which it is taken. Taking removes it from the result, while the chest's id
 * stays even when no items are left.
 */
#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/base/Guid.h"
#include "game/common/Ids.h"
#include "game/metagame/core/ContentItem.h"

namespace game {
using namespace engine;

struct ChestDropItem {
    // Leaves the content null and unchecked; the other constructor insists on one.
    ChestDropItem() = default;
    ChestDropItem(Guid id, game::ContentItem contentItem);

    Guid Id;
    game::ContentItem ContentItem;
};

/// The contents of an opened chest, until the player takes them.
class ChestDropResult {
public:
    ChestDropResult() = default;
    ChestDropResult(game::ChestId chestId, std::vector<ChestDropItem> dropItems);

    // A view of the list, not a copy: taking or replacing items makes it invalid, so fetch it
    // again afterwards.
    std::span<const ChestDropItem> DropItems() const { return _dropItems; }
    void SetDropItems(std::vector<ChestDropItem> items) { _dropItems = std::move(items); }
    bool IsEmpty() const { return _dropItems.empty(); }
    std::optional<ChestDropItem> TakeDropItem(const Guid& itemId);  // nothing if it isn't there
    std::vector<ChestDropItem> TakeAllDropItems();

    game::ChestId ChestId;

private:
    std::vector<ChestDropItem> _dropItems;
};

}  // namespace game
