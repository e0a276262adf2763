#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/shop/IDailyRewardConfiguration.h"

namespace game {

class DailyRewardConfiguration final : public Implements<IDailyRewardConfiguration>, ConfigurationReader {
public:
    explicit DailyRewardConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    ContentItem DailyReward() const override;
    float CharacterPartsMultiplier() const override;
};

}  // namespace game
