#include "game/metagame/shop/NotConsumedContent.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/metagame/state/InventoryStates.h"

namespace game {

NotConsumedContent::NotConsumedContent(std::shared_ptr<NotConsumedContentState> state)
    : _state(AssertUtils::NotNull(state, "state")) {}

const std::vector<std::shared_ptr<ChestDropResult>>& NotConsumedContent::GetAllChestDropResults() const {
    return _state->ChestDropResults;
}

std::vector<std::shared_ptr<ChestDropResult>> NotConsumedContent::GetChestDropResults(ChestId chestId) const {
    AssertUtils::NotEmpty(chestId, "chestId");
    std::vector<std::shared_ptr<ChestDropResult>> results = _state->ChestDropResults;
    std::erase_if(results, [&](const auto& result) { return result->ChestId != chestId; });
    return results;
}

std::shared_ptr<ChestDropResult> NotConsumedContent::FindChestDropResult(ChestId chestId, const Guid& itemId) const {
    for (const auto& result : GetChestDropResults(chestId)) {
        auto items = result->DropItems();
        if (std::any_of(items.begin(), items.end(), [&](const auto& item) { return item.Id == itemId; })) return result;
    }
    return nullptr;
}

bool NotConsumedContent::CanTakeChestDropItem(ChestId chestId, const Guid& itemId) const {
    return FindChestDropResult(chestId, itemId) != nullptr;
}

void NotConsumedContent::AddChestDropResult(std::shared_ptr<ChestDropResult> chestDropResult) {
    AssertUtils::NotNull(chestDropResult, "chestDropResult");
    _state->ChestDropResults.push_back(std::move(chestDropResult));
}

ChestDropItem NotConsumedContent::TakeChestDropItem(ChestId chestId, const Guid& itemId) {
    std::shared_ptr<ChestDropResult> result = FindChestDropResult(chestId, itemId);
    if (result == nullptr) {
        throw InvalidOperationError(
            Format("Can't take chest drop item {0} from chest {1}", itemId.ToText(), *chestId.Value()));
    }
    ChestDropItem item = *result->TakeDropItem(itemId);
    if (result->IsEmpty()) std::erase(_state->ChestDropResults, result);
    return item;
}

std::vector<ChestDropItem> NotConsumedContent::TakeAllChestDropItems(ChestId chestId) {
    std::vector<std::shared_ptr<ChestDropResult>> results = GetChestDropResults(chestId);
    if (results.empty()) return {};
    std::erase(_state->ChestDropResults, results.front());
    return results.front()->TakeAllDropItems();
}

}  // namespace game
