#pragma once
#include "engine/base/Type.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

/// One step of the input that starts a skill.
struct SkillComboItemData {
    enum class ComboType { Tap = 0, Hold = 1 };

    ComboType Type = ComboType::Tap;
    SpriteAssetId IconId;
    int Count = 0;
    bool UseCounter = false;  // Count is shown

    DESCRIBED(SkillComboItemData)
};
DESCRIBE_ENUM(SkillComboItemData::ComboType, Tap, Hold)

}  // namespace game
