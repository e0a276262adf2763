/*
 * Looks up unlock information by feature name; the result is a reference, never a null pointer.
 */
#pragma once
#include "game/metagame/core/FeatureName.h"

namespace game {

class IFeatureUnlockConfiguration {
public:
    virtual ~IFeatureUnlockConfiguration() = default;
    virtual const IFeatureUnlockInfo& GetFeatureUnlockInfo(FeatureName featureName) const = 0;
};

}  // namespace game
