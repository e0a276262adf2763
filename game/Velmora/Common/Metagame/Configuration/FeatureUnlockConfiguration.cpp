/*
 * Answers feature unlock queries from the game config. The lookup by feature name is left to
 * GetFeatureUnlockConfig, and its result is exposed only through the IFeatureUnlockInfo interface.
 */
#include "game/Velmora/Common/Metagame/Configuration/FeatureUnlockConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/FeatureUnlockConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"

namespace game {

BINDING(FeatureUnlockConfiguration) { builder.BindInterfacesTo<FeatureUnlockConfiguration>(); }

// The reference points at config data, so use it only while that config is alive.
const IFeatureUnlockInfo& FeatureUnlockConfiguration::GetFeatureUnlockInfo(FeatureName featureName) const {
    return Config().GetFeatureUnlockConfig(featureName);
}

}  // namespace game
