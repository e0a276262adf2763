/*
 * Gives the rest of the game the base inventory config without exposing the InventoryConfigData
 * around it.
 */
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/units/inventory/IInventory.h"

namespace game {
namespace {

class InventoryConfiguration final : public Implements<IInventoryConfiguration> {
public:
    explicit InventoryConfiguration(IConfigProviderService* configProviderService)
        : _configProviderService(configProviderService) {}
    // InventoryConfigData itself must exist, as it is dereferenced unchecked. Its baseConfig is
    // nullptr by default and is passed on as it is, so callers may get nullptr.
    const InventoryConfig* GetConfig() const override {
        return _configProviderService->Get<InventoryConfigData>()->baseConfig;
    }

private:
    IConfigProviderService* _configProviderService;
};

}  // namespace

BINDING(InventoryConfiguration) { builder.BindInterfacesTo<InventoryConfiguration>(); }

}  // namespace game
