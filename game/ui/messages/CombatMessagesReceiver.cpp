#include "engine/base/Format.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/Implements.h"
#include "engine/container/Query.h"
#include "game/common/Binding.h"
#include "game/common/settings/CheatOptionInterfaces.h"
#include "game/units/IUnit.h"
#include "game/units/combat/ICombatMessagesReceiver.h"

namespace game {

std::string CombatMessageData::ToString() const {
    return Format("{0} handle {1} with value {2}", condition.isPlayerReceiver ? "Player" : "Enemy",
                  NameOf(condition.combatMessageType), value);
}

namespace {

struct LastMessage {
    DESCRIBED(LastMessage)
    std::string text;
    CombatMessageType type = CombatMessageType::None;
    bool isPlayer = false;
} s_last;
DESCRIBE(LastMessage, text, type, isPlayer)

/// Shows numbers over people while a developer has them switched on.
class CombatMessagesReceiver final : public Implements<ICombatMessagesReceiver> {
public:
    explicit CombatMessagesReceiver(ICombatMessagesCheatOptions* combatMessagesCheatOptions)
        : _combatMessagesCheatOptions(combatMessagesCheatOptions) {}
    Event<const CombatMessageData&>& OnMessageReceived() override { return _onMessageReceived; }
    void BuildMessage(IUnit* sender, IUnit* handler, CombatMessageType messageType, int eventValue) override {
        if (!_combatMessagesCheatOptions->IsEnabled()) return;
        MessageViewCondition condition;
        condition.combatMessageType = messageType;
        condition.isPlayerReceiver = handler->IsPlayer();
        const CombatMessageData message{sender, handler, condition, eventValue};
        s_last = {message.ToString(), messageType, condition.isPlayerReceiver};
        _onMessageReceived(message);
    }

private:
    ICombatMessagesCheatOptions* _combatMessagesCheatOptions;
    Event<const CombatMessageData&> _onMessageReceived;
};

const Query s_query{"combatMessage", "the last number shown over someone, after option CombatMessages IsEnabled true",
                    [](IObjectResolver&, std::string_view) { return s_last; }};

}  // namespace

BINDING(CombatMessagesReceiver) { builder.Bind<ICombatMessagesReceiver, CombatMessagesReceiver>(); }

}  // namespace game
