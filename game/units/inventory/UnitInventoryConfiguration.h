#pragma once
#include <vector>

#include "engine/container/Implements.h"
#include "game/common/Ids.h"
#include "game/metagame/clothes/CustomizationItemType.h"

namespace game {
using namespace engine;

class IConfigProviderService;
class IUnitInventoryItemConfig;
struct UnitInventorySetConfig;

class IUnitInventoryConfiguration {
public:
    virtual ~IUnitInventoryConfiguration() = default;
    virtual bool IsExists(const CustomizationItemId& id) const = 0;
    virtual const IUnitInventoryItemConfig& GetInventoryItemConfig(const CustomizationItemId& id) const = 0;
    /// Either suits, or clothes for one part of the body.
    virtual std::vector<const IUnitInventoryItemConfig*> GetInventoryItemsByType(CustomizationItemType type) const = 0;
};

class UnitInventoryConfiguration final : public Implements<IUnitInventoryConfiguration> {
public:
    explicit UnitInventoryConfiguration(IConfigProviderService* configProviderService);
    bool IsExists(const CustomizationItemId& id) const override { return Find(id) != nullptr; }
    const IUnitInventoryItemConfig& GetInventoryItemConfig(const CustomizationItemId& id) const override;
    std::vector<const IUnitInventoryItemConfig*> GetInventoryItemsByType(CustomizationItemType type) const override;

private:
    const IUnitInventoryItemConfig* Find(const CustomizationItemId& id) const;

    const UnitInventorySetConfig& _unitInventorySetConfig;
};

}  // namespace game
