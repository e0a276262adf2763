/*
 * Turns configured step names into a linked chain of damage senders. The names come from the
 * senders config, or directly from the caller, and each is matched to a class by its exact text.
 * Names that match nothing are logged and left out, so the rest of the chain still works.
 */
#include "game/units/damage/senders/DamageSendersFactory.h"

#include "engine/container/ObjectResolver.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/log/DevLogs.h"
#include "game/units/combat/ICombatMessagesReceiver.h"
#include "game/units/damage/UnitDamageSendersConfig.h"
#include "game/units/damage/senders/DamageSenders.h"

namespace game {

// The message receiver is resolved once, here, while the config is asked for again whenever a
// chain is made.
DamageSendersFactory::DamageSendersFactory(IConfigProviderService* configProviderService,
                                           IObjectResolver* objectResolver)
    : _configProviderService(configProviderService),
      _combatMessagesReceiver(objectResolver->Resolve<ICombatMessagesReceiver>()) {}

std::shared_ptr<IDamageSender> DamageSendersFactory::CreateChain(bool isPlayer) const {
    return CreateChain(_configProviderService->Get<UnitDamageSendersConfig>()->GetTypesChain(isPlayer));
}

// Keeps the order of the names, as each new step goes behind the current last one. The result is
// also null if none of the names is known.
std::shared_ptr<IDamageSender> DamageSendersFactory::CreateChain(std::span<const std::string> names) const {
    std::shared_ptr<IDamageSender> head;
    for (const std::string& name : names) {
        std::shared_ptr<IDamageSender> sender = CreateSender(name);
        if (sender == nullptr) continue;
        if (head == nullptr) {
            head = std::move(sender);
        } else {
            head->Last()->SetNextSender(std::move(sender));
        }
    }
    return head;
}

// A new kind of sender needs a line here before a config can use it.
std::shared_ptr<IDamageSender> DamageSendersFactory::CreateSender(const std::string& name) const {
    // A lambda, so that only the two steps that need the config fetch it.
    auto config = [this] { return _configProviderService->Get<UnitDamageSendersConfig>(); };
    if (name == "CalculationsDamageSender") return std::make_shared<CalculationsDamageSender>();
    if (name == "DamageAttributeModificatorSender") return std::make_shared<DamageAttributeModificatorSender>(config());
    if (name == "DamageModificatorSender") return std::make_shared<DamageModificatorSender>(config());
    if (name == "DebugDamageSender") return std::make_shared<DebugDamageSender>();
    if (name == "HitDamageSender") return std::make_shared<HitDamageSender>(_combatMessagesReceiver);
    if (name == "StoreLastTargetDamageSender") return std::make_shared<StoreLastTargetDamageSender>();
    DevLogs::LogError("The damage sender of type " + name + " is not supported yet.");
    return nullptr;
}

}  // namespace game
