/*
 * Holds an icon and three text keys for a feature, and a list type for such entries.
 */
#pragma once
#include "game/metagame/configuration/data/ListScriptableObject.h"
#include "game/metagame/core/FeatureName.h"

namespace game {

class FeatureUnlockConfig final : public IFeatureUnlockInfo {
public:
    // Not an override, unlike the getters below. The return type is written with its namespace
    // because the method hides the type's name inside the class.
    game::FeatureName FeatureName() const { return _featureName; }
    SpriteAssetId BodyIcon() const override { return _bodyIcon; }
    LocalizationId LocalizedHeaderTextKey() const override { return _localizedHeaderTextKey; }
    LocalizationId LocalizedBodyTextKey() const override { return _localizedBodyTextKey; }
    LocalizationId LocalizedBottomTextKey() const override { return _localizedBottomTextKey; }

private:
    // An entry that sets no name counts as Heroes.
    game::FeatureName _featureName = game::FeatureName::Heroes;
    SpriteAssetId _bodyIcon;
    LocalizationId _localizedHeaderTextKey;
    LocalizationId _localizedBodyTextKey;
    LocalizationId _localizedBottomTextKey;

    DESCRIBED(FeatureUnlockConfig)
};
struct FeatureUnlockSetConfig : ListScriptableObject<FeatureUnlockConfig> {
    DESCRIBED(FeatureUnlockSetConfig)
};

}  // namespace game
