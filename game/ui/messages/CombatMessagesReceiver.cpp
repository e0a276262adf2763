#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/common/settings/CheatOptionInterfaces.h"
#include "game/units/IUnit.h"
#include "game/units/combat/ICombatMessagesReceiver.h"

namespace game {
namespace {

/// Numbers over people, while developers want to see them.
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
        _onMessageReceived(CombatMessageData{sender, handler, condition, eventValue});
    }

private:
    ICombatMessagesCheatOptions* _combatMessagesCheatOptions;
    Event<const CombatMessageData&> _onMessageReceived;
};

}  // namespace

BINDING(CombatMessagesReceiver) { builder.Bind<ICombatMessagesReceiver, CombatMessagesReceiver>(); }

}  // namespace game
