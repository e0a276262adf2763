#include "game/Velmora/Common/Metagame/Configuration/FeatureUnlockConfiguration.h"

#include "game/Velmora/Common/Metagame/Configuration/Data/FeatureUnlockConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"

namespace game {

const IFeatureUnlockInfo& FeatureUnlockConfiguration::GetFeatureUnlockInfo(FeatureName featureName) const {
    return Config().GetFeatureUnlockConfig(featureName);
}

}  // namespace game
