#include "game/metagame/shop/DailyRewardConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/progress/CampaignConfig.h"

namespace game {

BINDING(DailyRewardConfiguration) { builder.BindInterfacesTo<DailyRewardConfiguration>(); }

ContentItem DailyRewardConfiguration::DailyReward() const { return Config().DailyRewardConfig->DailyReward.Clone(); }
float DailyRewardConfiguration::CharacterPartsMultiplier() const {
    return Config().DailyRewardConfig->CharacterPartsMultiplier;
}

}  // namespace game
