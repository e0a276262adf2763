/*
 * Declares the lookup of unlock info by feature.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/progress/IFeatureUnlockConfiguration.h"

namespace game {

class FeatureUnlockConfiguration final : public Implements<IFeatureUnlockConfiguration>, ConfigurationReader {
public:
    explicit FeatureUnlockConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    // Returns a reference into the config, so keep it no longer than the config lives.
    const IFeatureUnlockInfo& GetFeatureUnlockInfo(FeatureName featureName) const override;
};

}  // namespace game
