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

/// Makes the chains that attacks leave through: one for the player, one for all others.
class DamageSendersFactory {
public:
    DamageSendersFactory(IConfigProviderService* configProviderService, IObjectResolver* objectResolver);
    std::shared_ptr<IDamageSender> CreateChain(bool isPlayer) const;
    std::shared_ptr<IDamageSender> CreateChain(std::span<const std::string> names) const;  // none for no names
    std::shared_ptr<IDamageSender> CreateSender(const std::string& name) const;            // none for an unknown one

private:
    IConfigProviderService* _configProviderService;
    ICombatMessagesReceiver* _combatMessagesReceiver;
};

}  // namespace game
