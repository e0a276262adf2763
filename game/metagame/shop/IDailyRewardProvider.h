#pragma once

namespace game {

class IDailyReward;

class IDailyRewardProvider {
public:
    virtual ~IDailyRewardProvider() = default;
    virtual IDailyReward& Get() = 0;  // always the same object
    virtual void Save() = 0;
};

}  // namespace game
