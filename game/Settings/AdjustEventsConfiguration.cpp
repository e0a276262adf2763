#include "engine/container/Implements.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Services/ConfigProvider/ConfigProviderService.h"
#include "game/Settings/AdjustEventsConfig.h"
#include "game/Settings/IAdjustEventsConfiguration.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

namespace game {
namespace {

class AdjustEventsConfiguration final : public Implements<IAdjustEventsConfiguration> {
public:
    explicit AdjustEventsConfiguration(IConfigProviderService* configProviderService)
        : _configProviderService(AssertUtils::NotNull(configProviderService, "configProviderService")) {}
    std::string AppToken() const override { return Config().appToken; }
    std::string ProductEventToken() const override { return Config().productEventToken; }
    std::string ControlGroupEventToken() const override { return Config().controlGroupEventToken; }

private:
    const AdjustEventsConfig& Config() const { return *_configProviderService.Get<AdjustEventsConfig>(); }

    IConfigProviderService& _configProviderService;
};

}  // namespace

BINDING(AdjustEventsConfiguration) { builder.BindInterfacesTo<AdjustEventsConfiguration>(); }

}  // namespace game
