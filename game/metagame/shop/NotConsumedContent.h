#pragma once
#include <memory>
#include <vector>

#include "game/metagame/core/ChestDrop.h"

namespace game {

struct NotConsumedContentState;

/// The contents of opened chests, until the player takes them.
class NotConsumedContent {
public:
    explicit NotConsumedContent(std::shared_ptr<NotConsumedContentState> state);

    const std::vector<std::shared_ptr<ChestDropResult>>& GetAllChestDropResults() const;
    std::vector<std::shared_ptr<ChestDropResult>> GetChestDropResults(ChestId chestId) const;
    bool CanTakeChestDropItem(ChestId chestId, const Guid& itemId) const;
    void AddChestDropResult(std::shared_ptr<ChestDropResult> chestDropResult);
    ChestDropItem TakeChestDropItem(ChestId chestId, const Guid& itemId);
    std::vector<ChestDropItem> TakeAllChestDropItems(ChestId chestId);  // of the one opened first
    std::shared_ptr<ChestDropResult> FindChestDropResult(ChestId chestId, const Guid& itemId) const;

private:
    std::shared_ptr<NotConsumedContentState> _state;
};

}  // namespace game
