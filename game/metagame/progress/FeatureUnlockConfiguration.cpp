/*
 * Looks up the unlock info of a feature in the game config and returns the config's own entry as a
 * read-only interface, without a copy.
 */
#include "game/metagame/progress/FeatureUnlockConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/progress/FeatureUnlockConfig.h"

namespace game {

BINDING(FeatureUnlockConfiguration) { builder.BindInterfacesTo<FeatureUnlockConfiguration>(); }

const IFeatureUnlockInfo& FeatureUnlockConfiguration::GetFeatureUnlockInfo(FeatureName featureName) const {
    return Config().GetFeatureUnlockConfig(featureName);
}

}  // namespace game
