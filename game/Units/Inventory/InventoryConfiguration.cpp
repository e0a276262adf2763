#include "engine/container/Implements.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Services/ConfigProvider/ConfigProviderService.h"
#include "game/Units/Inventory/IInventory.h"

namespace game {
namespace {

class InventoryConfiguration final : public Implements<IInventoryConfiguration> {
public:
    explicit InventoryConfiguration(IConfigProviderService* configProviderService)
        : _configProviderService(configProviderService) {}
    const InventoryConfig* GetConfig() const override {
        return _configProviderService->Get<InventoryConfigData>()->baseConfig;
    }

private:
    IConfigProviderService* _configProviderService;
};

}  // namespace

BINDING(InventoryConfiguration) { builder.BindInterfacesTo<InventoryConfiguration>(); }

}  // namespace game
