/*
 * Binds a receiver that throws combat messages away. BuildMessage makes nothing and does not raise
 * the event, so subscribers to OnMessageReceived get no message from it.
 */
#include "engine/container/Implements.h"
#include "game/Features/CombatMessages/ICombatMessagesReceiver.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {
namespace {

class NoCombatMessages final : public Implements<ICombatMessagesReceiver> {
public:
    Event<const CombatMessageData&>& OnMessageReceived() override { return _onMessageReceived; }
    void BuildMessage(IUnit*, IUnit*, CombatMessageType, int) override {}

private:
    Event<const CombatMessageData&> _onMessageReceived;
};

}  // namespace

STAND_IN(CombatMessagesReceiver) { builder.Bind<ICombatMessagesReceiver, NoCombatMessages>(); }

}  // namespace game
