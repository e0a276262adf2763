#include "game/Velmora/Common/Metagame/Configuration/DailyRewardConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/CampaignConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"

namespace game {

BINDING(DailyRewardConfiguration) { builder.BindInterfacesTo<DailyRewardConfiguration>(); }

ContentItem DailyRewardConfiguration::DailyReward() const { return Config().DailyRewardConfig->DailyReward.Clone(); }
float DailyRewardConfiguration::CharacterPartsMultiplier() const {
    return Config().DailyRewardConfig->CharacterPartsMultiplier;
}

}  // namespace game
