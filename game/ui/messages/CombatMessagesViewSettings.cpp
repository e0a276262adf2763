#include "game/ui/messages/CombatMessagesViewSettings.h"

namespace game {

DESCRIBE(MessageViewCondition, combatMessageType, isPlayerReceiver)
DESCRIBE(MessageViewEntry, Condition, Settings)
DESCRIBE(CombatMessagesViewSettings, spawnLabelOnUnitBone, availableTypes, defaultView, ViewSettingsMap)

bool MessageViewCondition::Covers(const MessageViewCondition& other) const {
    return (other.combatMessageType & ~combatMessageType) == CombatMessageType::None &&
           isPlayerReceiver == other.isPlayerReceiver;
}

const MessageViewSettings* CombatMessagesViewSettings::GetViewSettings(const MessageViewCondition& condition) const {
    if (!IsMessageTypeAllowed(condition.combatMessageType)) {
        return nullptr;
    }
    const MessageViewSettings* own = FindSettings(condition);
    return own ? own : &defaultView;
}

bool CombatMessagesViewSettings::IsMessageTypeAllowed(CombatMessageType type) const {
    return (type & ~availableTypes) == CombatMessageType::None;
}

const MessageViewSettings* CombatMessagesViewSettings::FindSettings(const MessageViewCondition& condition) const {
    for (const MessageViewEntry& entry : ViewSettingsMap) {
        if (entry.Condition.Covers(condition)) {
            return &entry.Settings;
        }
    }
    return nullptr;
}

}  // namespace game
