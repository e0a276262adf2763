/*
 * Holds the configured data of districts in two independent lists: how a district looks on screen,
 * and how its progression works and looks. Both are keyed by DistrictId, so a district's entry in
 * one list is matched to its entry in the other by id and not by position. The view classes expose
 * their private fields through read-only interfaces, which lets screens use them without depending
 * on the config types. The progression entry adds the id and the view to the levels and counter
 * rewards it inherits from ProgressionConfig.
 */
#pragma once
#include "engine/base/Type.h"
#include "game/metagame/configuration/data/ListScriptableObject.h"
#include "game/metagame/core/DistrictInfo.h"
#include "game/metagame/districts/ProgressionConfig.h"

namespace game {

/// A part of the city as shown on screens.
class DistrictConfig final : public IDistrictInfo {
public:
    DistrictId Id() const override { return _id; }
    Color FontColor() const override { return _fontColor; }
    Color BackgroundInnerColor() const override { return _backgroundInnerColor; }
    Color BackgroundOuterColor() const override { return _backgroundOuterColor; }
    LocalizationId LocalizedNameKey() const override { return _localizedNameKey; }
    SpriteAssetId IconId() const override { return _iconId; }
    Vector2 Centre() const override { return _centre; }

private:
    DistrictId _id;
    Color _fontColor;
    Color _backgroundInnerColor;
    Color _backgroundOuterColor;
    LocalizationId _localizedNameKey;
    SpriteAssetId _iconId;
    // Starts at zero, so a district with no configured centre sits at the origin.
    Vector2 _centre{0};

    DESCRIBED(DistrictConfig)
};
// The list's order matters to callers: DistrictConfiguration returns the district ids in the order
// in which this set iterates.
struct DistrictSetConfig : ListScriptableObject<DistrictConfig> {
    DESCRIBED(DistrictSetConfig)
};

// Sprites and a colour for drawing one district's progression. It holds no progress itself:
// whether a reward is available or a level is locked is decided by the caller, which then picks
// the matching sprite.
class DistrictProgressionViewConfig final : public IDistrictProgressionViewInfo {
public:
    SpriteAssetId LevelSpriteId() const override { return _levelSpriteId; }
    SpriteAssetId SlideBackgroundSpriteId() const override { return _slideBackgroundSpriteId; }
    SpriteAssetId SlideFillSpriteId() const override { return _slideFillSpriteId; }
    SpriteAssetId ProgressionCountersBackgroundSpriteId() const override {
        return _progressionCountersBackgroundSpriteId;
    }
    SpriteAssetId HighlightBackgroundSpriteId() const override { return _highlightBackgroundSpriteId; }
    SpriteAssetId HighlightBackgroundLightingSpriteId() const override { return _highlightBackgroundLightingSpriteId; }
    Color DisableCounterTextColor() const override { return _disableCounterTextColor; }
    SpriteAssetId RewardAvailableBackgroundSpriteId() const override { return _rewardAvailableBackgroundSpriteId; }
    SpriteAssetId RewardUnavailableBackgroundSpriteId() const override { return _rewardUnavailableBackgroundSpriteId; }
    SpriteAssetId RewardAvailableLabelBackgroundSpriteId() const override {
        return _rewardAvailableLabelBackgroundSpriteId;
    }
    SpriteAssetId RewardUnavailableLabelBackgroundSpriteId() const override {
        return _rewardUnavailableLabelBackgroundSpriteId;
    }
    SpriteAssetId PreviousRewardAvailableBackgroundLightingSpriteId() const override {
        return _previousRewardAvailableBackgroundLightingSpriteId;
    }
    SpriteAssetId DisableBackgroundSpriteId() const override { return _disableBackgroundSpriteId; }
    SpriteAssetId LockSpriteId() const override { return _lockSpriteId; }
    SpriteAssetId LevelCounterSpriteId() const override { return _levelCounterSpriteId; }

private:
    SpriteAssetId _levelSpriteId;
    SpriteAssetId _slideBackgroundSpriteId;
    SpriteAssetId _slideFillSpriteId;
    SpriteAssetId _progressionCountersBackgroundSpriteId;
    SpriteAssetId _highlightBackgroundSpriteId;
    SpriteAssetId _highlightBackgroundLightingSpriteId;
    Color _disableCounterTextColor;
    SpriteAssetId _rewardAvailableBackgroundSpriteId;
    SpriteAssetId _rewardUnavailableBackgroundSpriteId;
    SpriteAssetId _rewardAvailableLabelBackgroundSpriteId;
    SpriteAssetId _rewardUnavailableLabelBackgroundSpriteId;
    SpriteAssetId _previousRewardAvailableBackgroundLightingSpriteId;
    SpriteAssetId _disableBackgroundSpriteId;
    SpriteAssetId _lockSpriteId;
    SpriteAssetId _levelCounterSpriteId;

    DESCRIBED(DistrictProgressionViewConfig)
};

// Can be passed wherever a ProgressionConfig is expected, which is how the general level and
// counter calculations work on a district.
struct DistrictProgressionConfig : ProgressionConfig {
    // The type is written with its namespace because the field has the same name and hides it
    // inside the struct.
    game::DistrictId DistrictId;
    // Stored by value, so a reference to it, such as the one GetViewInfo returns, is valid only as
    // long as this entry stays in place.
    DistrictProgressionViewConfig ViewConfig;

    DESCRIBED(DistrictProgressionConfig)
};
// One entry per district is expected, since entries are looked up by DistrictId alone.
struct DistrictProgressionSetConfig : ListScriptableObject<DistrictProgressionConfig> {
    DESCRIBED(DistrictProgressionSetConfig)
};

}  // namespace game
