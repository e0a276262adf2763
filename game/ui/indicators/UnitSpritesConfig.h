#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

enum class UnitSpriteType { None, HappySmile, SadSmile, Heart };
DESCRIBE_ENUM(UnitSpriteType, None, HappySmile, SadSmile, Heart)
struct UnitSpriteSettings {
    UnitSpriteType Type = UnitSpriteType::None;
    SpriteAssetId SpriteId;
    Vector2 Scale{1};

    DESCRIBED(UnitSpriteSettings)
};
struct UnitSpritesConfig {
    std::vector<UnitSpriteSettings> unitSprites;

    const UnitSpriteSettings* Get(UnitSpriteType type) const {  // nullptr: none
        for (const UnitSpriteSettings& settings : unitSprites) {
            if (settings.Type == type) return &settings;
        }
        return nullptr;
    }

    DESCRIBED(UnitSpritesConfig)
};

}  // namespace game
