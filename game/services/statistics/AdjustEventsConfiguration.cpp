/*
 * Serves the attribution tokens from the shared configs through a small interface. Config looks
 * the object up anew on each call and the getters return copies, so no token is stored here.
 */
#include "engine/container/Implements.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/services/statistics/AdjustEventsConfig.h"
#include "game/services/statistics/IAdjustEventsConfiguration.h"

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
    // The result is dereferenced at once, so the provider must hold an AdjustEventsConfig before a
    // token is read.
    const AdjustEventsConfig& Config() const { return *_configProviderService.Get<AdjustEventsConfig>(); }

    IConfigProviderService& _configProviderService;
};

}  // namespace

BINDING(AdjustEventsConfiguration) { builder.BindInterfacesTo<AdjustEventsConfiguration>(); }

}  // namespace game
