#include "game/ui/messages/CombatMessagesViewSettings.h"

namespace game {

DESCRIBE(MessageViewEntry, Condition, Settings)
DESCRIBE(CombatMessagesViewSettings, spawnLabelOnUnitBone, availableTypes, defaultView, ViewSettingsMap)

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
