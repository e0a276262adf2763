#pragma once
#include "engine/base/Type.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

enum class FeatureName { Heroes = 0, Progression = 1 };
DESCRIBE_ENUM(FeatureName, Heroes, Progression)

/// Contents of the popup that announces a new feature.
class IFeatureUnlockInfo {
public:
    virtual ~IFeatureUnlockInfo() = default;
    virtual SpriteAssetId BodyIcon() const = 0;
    virtual LocalizationId LocalizedHeaderTextKey() const = 0;
    virtual LocalizationId LocalizedBodyTextKey() const = 0;
    virtual LocalizationId LocalizedBottomTextKey() const = 0;
};

}  // namespace game
