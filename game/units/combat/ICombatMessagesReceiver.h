#pragma once
#include <string>

#include "engine/base/Event.h"
#include "game/units/combat/CombatMessageType.h"

namespace game {
using namespace engine;

class IUnit;

/// A number that is to be shown at a unit.
struct CombatMessageData {
    IUnit* sender = nullptr;
    IUnit* handler = nullptr;  // at whom it is shown
    MessageViewCondition condition;
    int value = 0;

    std::string ToString() const;  // who is told what
};
class ICombatMessagesReceiver {
public:
    virtual ~ICombatMessagesReceiver() = default;
    virtual Event<const CombatMessageData&>& OnMessageReceived() = 0;
    virtual void BuildMessage(IUnit* sender, IUnit* handler, CombatMessageType messageType, int eventValue) = 0;
};

}  // namespace game
