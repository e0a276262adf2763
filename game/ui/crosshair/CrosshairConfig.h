#pragma once
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

enum class CrosshairType { None, Rifle, Shotgun, RPG };
DESCRIBE_ENUM(CrosshairType, None, Rifle, Shotgun, RPG)
struct CrosshairWeaponConfig {
    std::string WeaponId;
    CrosshairType Type = CrosshairType::None;
    Vector2 NormalSize{0};        // at rest
    float MaxExpansionRatio = 0;  // at full spread, as a share of NormalSize

    DESCRIBED(CrosshairWeaponConfig)
};
struct CrosshairHitConfig {
    Color HitColor;
    Vector3 DeadScale{1};  // if the hit killed
    float Duration = 0;    // s

    DESCRIBED(CrosshairHitConfig)
};
struct CrosshairConfig {
    std::vector<CrosshairWeaponConfig> CrosshairWeaponConfigs;
    CrosshairHitConfig CrosshairHitConfigs;

    DESCRIBED(CrosshairConfig)
};

}  // namespace game
