/*
 * Lists the fields that make up the type description of each district config declared in the
 * header, in pairs with the DESCRIBED lines there.
 */
#include "game/metagame/districts/DistrictConfig.h"

namespace game {

// A field added to one of these classes has to be added to its list too. Derived types name their
// base and list just their own fields.
DESCRIBE(DistrictConfig, _id, _fontColor, _backgroundInnerColor, _backgroundOuterColor, _localizedNameKey, _iconId,
         _centre)
DESCRIBE(DistrictSetConfig, Items)
DESCRIBE(DistrictProgressionViewConfig, _levelSpriteId, _slideBackgroundSpriteId, _slideFillSpriteId,
         _progressionCountersBackgroundSpriteId, _highlightBackgroundSpriteId, _highlightBackgroundLightingSpriteId,
         _disableCounterTextColor, _rewardAvailableBackgroundSpriteId, _rewardUnavailableBackgroundSpriteId,
         _rewardAvailableLabelBackgroundSpriteId, _rewardUnavailableLabelBackgroundSpriteId,
         _previousRewardAvailableBackgroundLightingSpriteId, _disableBackgroundSpriteId, _lockSpriteId,
         _levelCounterSpriteId)
DESCRIBE_DERIVED(DistrictProgressionConfig, ProgressionConfig, DistrictId, ViewConfig)
DESCRIBE(DistrictProgressionSetConfig, Items)

}  // namespace game
