#include "game/units/inventory/UnitInventoryConfiguration.h"

#include "engine/base/Errors.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/metagame/clothes/UnitInventorySetConfig.h"

namespace game {

BINDING(UnitInventoryConfiguration) { builder.BindInterfacesTo<UnitInventoryConfiguration>(); }

UnitInventoryConfiguration::UnitInventoryConfiguration(IConfigProviderService* configProviderService)
    : _unitInventorySetConfig(*configProviderService->Get<UnitInventorySetConfig>()) {}

const IUnitInventoryItemConfig* UnitInventoryConfiguration::Find(const CustomizationItemId& id) const {
    const std::string_view name = id.Value().value_or("");
    for (const auto* list : {&_unitInventorySetConfig.InventoryItems, &_unitInventorySetConfig.Suits}) {
        for (const auto& item : *list) {
            if (item->Id() == name) return item.get();
        }
    }
    return nullptr;
}

const IUnitInventoryItemConfig& UnitInventoryConfiguration::GetInventoryItemConfig(
    const CustomizationItemId& id) const {
    if (const IUnitInventoryItemConfig* item = Find(id)) return *item;
    throw KeyNotFoundError("There are no clothes with id " + id.Text());
}

std::vector<const IUnitInventoryItemConfig*> UnitInventoryConfiguration::GetInventoryItemsByType(
    CustomizationItemType type) const {
    const bool isSuit = type == CustomizationItemType::Suit;
    std::vector<const IUnitInventoryItemConfig*> items;
    for (const auto& item : isSuit ? _unitInventorySetConfig.Suits : _unitInventorySetConfig.InventoryItems) {
        const bool fits = (static_cast<int>(item->Type()) & static_cast<int>(type)) != 0;
        if (isSuit || fits) items.push_back(item.get());
    }
    return items;
}

}  // namespace game
