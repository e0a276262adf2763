#include "engine/base/Errors.h"
#include "game/activities/conversations/ConversationDatabaseConfig.h"
#include "game/activities/conversations/IConversationService.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"

namespace game {
namespace {

class ConversationDatabaseConfiguration final : public Implements<IConversationDatabaseConfiguration> {
public:
    explicit ConversationDatabaseConfiguration(IConfigProviderService* configProviderService)
        : _config(*configProviderService->Get<ConversationDatabaseConfig>()) {}
    const Conversation& GetConversation(const ConversationId& conversationId) const override {
        return _config.GetConversation(conversationId);
    }

private:
    const ConversationDatabaseConfig& _config;
};

class ConversationTypingConfiguration final : public Implements<IConversationTypingConfiguration> {
public:
    explicit ConversationTypingConfiguration(IConfigProviderService* configProviderService)
        : _config(*configProviderService->Get<ConversationTypingConfig>()) {}
    float WaitingTime() const override { return _config.WaitingTime; }
    float TypingDelay() const override { return _config.TypingDelay; }

private:
    const ConversationTypingConfig& _config;
};

class UnitNamesConfiguration final : public Implements<IUnitNamesConfiguration> {
public:
    explicit UnitNamesConfiguration(IConfigProviderService* configProviderService)
        : _config(*configProviderService->Get<UnitNamesConfig>()) {}
    std::string GetUnitName(const UnitId& unitId) const override {
        for (const UnitNameConfig& unit : _config.UnitNames) {
            if (unit.UnitId == unitId) return unit.UnitName.Text();
        }
        throw InvalidOperationError("Nobody has named " + unitId.Text());
    }

private:
    const UnitNamesConfig& _config;
};

}  // namespace

BINDING(ConversationDatabaseConfiguration) {
    builder.Bind<IConversationDatabaseConfiguration, ConversationDatabaseConfiguration>();
}
BINDING(ConversationTypingConfiguration) {
    builder.Bind<IConversationTypingConfiguration, ConversationTypingConfiguration>();
}
BINDING(UnitNamesConfiguration) { builder.Bind<IUnitNamesConfiguration, UnitNamesConfiguration>(); }

}  // namespace game
