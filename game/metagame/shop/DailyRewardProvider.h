#pragma once
#include <memory>

#include "engine/container/Implements.h"
#include "game/metagame/shop/DailyReward.h"
#include "game/metagame/shop/IDailyRewardProvider.h"

namespace game {

/// The record is no part of the saved game: it stands beside it in the preferences.
class DailyRewardProvider final : public Implements<IDailyRewardProvider> {
public:
    DailyRewardProvider(IDailyRewardConfiguration* dailyRewardConfiguration, IDateTimeProvider* dateTimeProvider);
    IDailyReward& Get() override { return _dailyReward; }
    void Save() override;

private:
    std::shared_ptr<DailyRewardState> _state;
    DailyReward _dailyReward;
};

}  // namespace game
