#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// Single bits, so that a setting can combine several.
enum class CombatMessageType {
    None = 0,
    Damage = 1,
    CriticalDamage = 2,
    Heal = 4,
    CriticalHeal = 8,
    Vampirism = 16,
    Focus = 32,
    Evade = 64,
    Block = 128,
    Miss = 256,
    Absorb = 512,
};
DESCRIBE_ENUM(CombatMessageType, None, Damage, CriticalDamage, Heal, CriticalHeal, Vampirism, Focus, Evade, Block, Miss,
              Absorb)
constexpr CombatMessageType operator&(CombatMessageType a, CombatMessageType b) {
    return static_cast<CombatMessageType>(static_cast<int>(a) & static_cast<int>(b));
}
constexpr CombatMessageType operator|(CombatMessageType a, CombatMessageType b) {
    return static_cast<CombatMessageType>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr CombatMessageType operator~(CombatMessageType a) {
    return static_cast<CombatMessageType>(~static_cast<int>(a));
}

struct MessageViewCondition {
    bool Covers(const MessageViewCondition& other) const;  // all of the other's types, and the same receiver

    CombatMessageType combatMessageType = CombatMessageType::None;
    bool isPlayerReceiver = false;

    DESCRIBED(MessageViewCondition)
};
}  // namespace game
