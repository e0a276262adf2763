#pragma once
#include <memory>

#include "engine/container/Implements.h"
#include "game/metagame/shop/DailyReward.h"
#include "game/metagame/shop/IDailyRewardProvider.h"

namespace game {

/// The record isn't part of the saved game: it has its own entry in the preferences.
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
