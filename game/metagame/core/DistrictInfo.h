/*
 * Declares read-only views of a district's data, with no state or logic behind them. One interface
 * gives a district's identity, centre and general look, the other the sprites and the counter
 * colour of its progression display. The second carries no district id, so whoever holds it must
 * know by other means which district it belongs to. Pictures and texts are given as ids, not as
 * loaded assets or finished strings.
 */
#pragma once
#include "engine/base/Color.h"
#include "engine/base/Vector.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

class IDistrictInfo {
public:
    // Lets an implementation be deleted through a pointer to this interface.
    virtual ~IDistrictInfo() = default;
    virtual DistrictId Id() const = 0;
    virtual Color FontColor() const = 0;
    virtual Color BackgroundInnerColor() const = 0;
    virtual Color BackgroundOuterColor() const = 0;
    virtual LocalizationId LocalizedNameKey() const = 0;
    virtual SpriteAssetId IconId() const = 0;
    virtual Vector2 Centre() const = 0;  // x and z, m; a place belongs to the nearest centre
};

class IDistrictProgressionViewInfo {
public:
    virtual ~IDistrictProgressionViewInfo() = default;
    virtual SpriteAssetId LevelSpriteId() const = 0;
    virtual SpriteAssetId SlideBackgroundSpriteId() const = 0;
    virtual SpriteAssetId SlideFillSpriteId() const = 0;
    virtual SpriteAssetId ProgressionCountersBackgroundSpriteId() const = 0;
    virtual Color DisableCounterTextColor() const = 0;
    virtual SpriteAssetId RewardAvailableBackgroundSpriteId() const = 0;
    virtual SpriteAssetId RewardUnavailableBackgroundSpriteId() const = 0;
    virtual SpriteAssetId RewardAvailableLabelBackgroundSpriteId() const = 0;
    virtual SpriteAssetId RewardUnavailableLabelBackgroundSpriteId() const = 0;
    virtual SpriteAssetId PreviousRewardAvailableBackgroundLightingSpriteId() const = 0;
    virtual SpriteAssetId DisableBackgroundSpriteId() const = 0;
    virtual SpriteAssetId LockSpriteId() const = 0;
    virtual SpriteAssetId LevelCounterSpriteId() const = 0;
    virtual SpriteAssetId HighlightBackgroundSpriteId() const = 0;
    virtual SpriteAssetId HighlightBackgroundLightingSpriteId() const = 0;
};

}  // namespace game
