#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/shop/IDailyRewardService.h"

namespace game {
using namespace engine;

class IContentService;
class IDailyRewardProvider;
class IGameStateStorage;

class DailyRewardService final : public Implements<IDailyRewardService> {
public:
    DailyRewardService(IGameStateStorage* gameStateStorage, IDailyRewardProvider* dailyRewardProvider,
                       IContentService* contentService)
        : _gameStateStorage(*gameStateStorage),
          _dailyRewardProvider(*dailyRewardProvider),
          _contentService(*contentService) {}

    bool CanClaimDailyReward() override;
    ContentItem ClaimDailyReward() override;
    void RefreshDailyRewardTimer() override;

private:
    IGameStateStorage& _gameStateStorage;
    IDailyRewardProvider& _dailyRewardProvider;
    IContentService& _contentService;
};

}  // namespace game
