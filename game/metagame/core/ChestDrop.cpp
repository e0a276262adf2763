/*
 * Checks chest drops as they are made and hands them out so that each item leaves the result when
 * it is taken.
 */
#include "game/metagame/core/ChestDrop.h"

#include <algorithm>
#include <utility>

#include "game/common/AssertUtils.h"

namespace game {

ChestDropItem::ChestDropItem(Guid id, game::ContentItem contentItem) : Id(id), ContentItem(std::move(contentItem)) {
    // Looks at the member because the argument has already been moved from and no longer holds the
    // content.
    AssertUtils::NotNull(ContentItem.Content, "contentItem");
}

ChestDropResult::ChestDropResult(game::ChestId chestId, std::vector<ChestDropItem> dropItems)
    : ChestId(chestId), _dropItems(std::move(dropItems)) {
    AssertUtils::NotEmpty(chestId, "chestId");
}

std::optional<ChestDropItem> ChestDropResult::TakeDropItem(const Guid& itemId) {
    // Takes the first match only; if two items shared an id, the second would stay for another
    // call.
    auto found =
        std::find_if(_dropItems.begin(), _dropItems.end(), [&](const auto& item) { return item.Id == itemId; });
    if (found == _dropItems.end()) return std::nullopt;
    // Move the item out before erasing, since `erase` invalidates the iterator.
    ChestDropItem item = std::move(*found);
    _dropItems.erase(found);
    return item;
}

// Leaves an empty list behind, so a second call returns nothing.
std::vector<ChestDropItem> ChestDropResult::TakeAllDropItems() { return std::exchange(_dropItems, {}); }

}  // namespace game
