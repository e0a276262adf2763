#pragma once
#include <vector>

#include "engine/animation/HumanBone.h"
#include "engine/base/Type.h"
#include "game/ui/messages/MessageViewSettings.h"
#include "game/units/combat/CombatMessageType.h"

namespace game {
using namespace engine;

struct MessageViewEntry {
    MessageViewCondition Condition;
    MessageViewSettings Settings;

    DESCRIBED(MessageViewEntry)
};
struct CombatMessagesViewSettings {
    /// Returns nullptr if such messages aren't shown.
    const MessageViewSettings* GetViewSettings(const MessageViewCondition& condition) const;
    bool IsMessageTypeAllowed(CombatMessageType type) const;
    const MessageViewSettings* FindSettings(const MessageViewCondition& condition) const;  // nullptr: none of its own

    HumanBone spawnLabelOnUnitBone = HumanBone::Chest;
    CombatMessageType availableTypes = CombatMessageType::None;
    MessageViewSettings defaultView;
    std::vector<MessageViewEntry> ViewSettingsMap;  // the first match counts

    DESCRIBED(CombatMessagesViewSettings)
};

}  // namespace game
