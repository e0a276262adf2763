#include "game/metagame/shop/DailyRewardService.h"

#include "game/common/Binding.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"
#include "game/metagame/shop/IDailyReward.h"
#include "game/metagame/shop/IDailyRewardProvider.h"

namespace game {

BINDING(DailyRewardService) { builder.Bind<IDailyRewardService, DailyRewardService>(); }

bool DailyRewardService::CanClaimDailyReward() { return _dailyRewardProvider.Get().CanClaimDailyReward(); }

ContentItem DailyRewardService::ClaimDailyReward() {
    IDailyReward& reward = _dailyRewardProvider.Get();
    ContentItem item = reward.RewardItem();
    if (reward.CanClaimDailyReward()) {  // grant before the wait begins, so that a failed grant can be retried
        Game game(_gameStateStorage.Get());
        _contentService.ApplyContent(game, item.Content, {ResourceFlowEvent::DailyReward, ""});
    }
    reward.ClaimDailyReward();
    _dailyRewardProvider.Save();
    _gameStateStorage.Save();
    return item;
}

void DailyRewardService::RefreshDailyRewardTimer() {
    _dailyRewardProvider.Get().RefreshDailyRewardTimer();
    _dailyRewardProvider.Save();
}

}  // namespace game
