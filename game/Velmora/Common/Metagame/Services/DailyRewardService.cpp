/*
 * Hands out the daily reward and keeps its timer. The reward entity and the game state live in two
 * separate stores, so a claim touches both: the item is granted into the game state, the entity is
 * told of the claim, and then each store is saved.
 */
#include "game/Velmora/Common/Metagame/Services/DailyRewardService.h"

#include "game/Features/ResourceFlow/ResourceFlowEvent.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Entities/Game.h"
#include "game/Velmora/Common/Metagame/Entities/IDailyReward.h"
#include "game/Velmora/Common/Metagame/Services/IContentService.h"
#include "game/Velmora/Common/Metagame/Services/IDailyRewardProvider.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"

namespace game {

BINDING(DailyRewardService) { builder.Bind<IDailyRewardService, DailyRewardService>(); }

bool DailyRewardService::CanClaimDailyReward() { return _dailyRewardProvider.Get().CanClaimDailyReward(); }

ContentItem DailyRewardService::ClaimDailyReward() {
    IDailyReward& reward = _dailyRewardProvider.Get();
    // Read before the claim is recorded, so the item returned is the same one that was granted.
    ContentItem item = reward.RewardItem();
    if (reward.CanClaimDailyReward()) {  // before the wait begins: a grant that fails can be tried again
        Game game(_gameStateStorage.Get());
        _contentService.ApplyContent(game, item.Content, {ResourceFlowEvent::DailyReward, ""});
    }
    reward.ClaimDailyReward();
    _dailyRewardProvider.Save();
    _gameStateStorage.Save();
    return item;
}

// Changes the reward entity alone, so the game state needs no save here.
void DailyRewardService::RefreshDailyRewardTimer() {
    _dailyRewardProvider.Get().RefreshDailyRewardTimer();
    _dailyRewardProvider.Save();
}

}  // namespace game
