#include "game/units/combat/CombatMessageType.h"

namespace game {

DESCRIBE(MessageViewCondition, combatMessageType, isPlayerReceiver)

bool MessageViewCondition::Covers(const MessageViewCondition& other) const {
    return (other.combatMessageType & ~combatMessageType) == CombatMessageType::None &&
           isPlayerReceiver == other.isPlayerReceiver;
}

}  // namespace game
