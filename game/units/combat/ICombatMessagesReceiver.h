#pragma once
#include <string>

#include "engine/base/Event.h"
#include "game/units/combat/CombatMessageType.h"

namespace game {
using namespace engine;

class IUnit;

/// A number to show over a unit.
struct CombatMessageData {
    IUnit* sender = nullptr;
    IUnit* handler = nullptr;  // over whom it is shown
    MessageViewCondition condition;
    int value = 0;

    std::string ToString() const;  // for the log
};
class ICombatMessagesReceiver {
public:
    virtual ~ICombatMessagesReceiver() = default;
    virtual Event<const CombatMessageData&>& OnMessageReceived() = 0;
    virtual void BuildMessage(IUnit* sender, IUnit* handler, CombatMessageType messageType, int eventValue) = 0;
};

}  // namespace game
