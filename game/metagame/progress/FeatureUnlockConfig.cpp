/*
 * Lists the described fields of a feature's unlock info and of the set.
 */
#include "game/metagame/progress/FeatureUnlockConfig.h"

namespace game {

DESCRIBE(FeatureUnlockConfig, _featureName, _bodyIcon, _localizedHeaderTextKey, _localizedBodyTextKey,
         _localizedBottomTextKey)
DESCRIBE(FeatureUnlockSetConfig, Items)

}  // namespace game
