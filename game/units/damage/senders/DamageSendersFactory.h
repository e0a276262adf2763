#pragma once
#include <memory>
#include <span>
#include <string>

namespace engine {
class IObjectResolver;
}

namespace game {
using namespace engine;

class ICombatMessagesReceiver;
class IConfigProviderService;
class IDamageSender;

/// Makes the chains for sending attacks: one for the player, one for everyone else.
class DamageSendersFactory {
public:
    DamageSendersFactory(IConfigProviderService* configProviderService, IObjectResolver* objectResolver);
    std::shared_ptr<IDamageSender> CreateChain(bool isPlayer) const;
    std::shared_ptr<IDamageSender> CreateChain(std::span<const std::string> names) const;  // nullptr for no names
    std::shared_ptr<IDamageSender> CreateSender(const std::string& name) const;            // nullptr if unknown

private:
    IConfigProviderService* _configProviderService;
    ICombatMessagesReceiver* _combatMessagesReceiver;
};

}  // namespace game
