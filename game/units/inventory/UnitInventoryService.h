#pragma once
#include <vector>

#include "engine/container/Implements.h"
#include "game/units/inventory/IUnitInventoryService.h"

namespace game {

class IDefaultUnitInventoryConfiguration;
class IGameStateStorage;
class IPlayerProvider;
class IUnitInventoryConfiguration;
class IUnitInventoryItemConfig;
class IUnitInventoryViewConfiguration;
class SuitConfig;
struct CustomizationInventorySetState;

/// Dresses people, and keeps the hero's clothes in the saved game. A suit comes off when he puts on any single item.
class UnitInventoryService final : public Implements<IUnitInventoryService, IUnitInventoryObtainService> {
public:
    UnitInventoryService(IGameStateStorage* gameStateStorage, IUnitInventoryConfiguration* unitInventoryConfiguration,
                         IUnitInventoryViewConfiguration* unitInventoryViewConfiguration,
                         IDefaultUnitInventoryConfiguration* defaultUnitInventoryConfiguration,
                         IPlayerProvider* playerProvider, IPaymentService* paymentService);

    void EquipInventory(IUnitInventory& inventory) override;
    void SelectItem(IUnitInventory& inventory, const CustomizationItemId& itemId) override;
    void EquipItem(IUnitInventory& inventory, const CustomizationItemId& itemId) override;
    void UnEquipItem(IUnitInventory& inventory, CustomizationItemType type) override;
    Task<PayResponse> TryObtain(CustomizationItemId itemId, PaymentMetaData paymentMetaData) override;
    bool IsObtained(const CustomizationItemId& itemId) const override;
    bool IsAvailable(const CustomizationItemId& itemId, const IAvailabilityCondition* condition) const override;

private:
    CustomizationInventorySetState& State() const;
    const CustomizationItemId& DefaultOf(CustomizationItemType type) const;
    bool WearsOtherSuit() const;
    IUnitInventory* OfPlayer() const;  // nullptr: no player, or a skin that can't be dressed
    std::vector<const IUnitInventoryItemConfig*> OutfitWith(const CustomizationItemId& itemId) const;
    void Equip(IUnitInventory& inventory, const IUnitInventoryItemConfig& item);
    static void Wear(IUnitInventory& inventory, const IUnitInventoryItemConfig& item);
    void ObtainItem(const CustomizationItemId& itemId) const;

    IGameStateStorage& _gameStateStorage;
    IUnitInventoryConfiguration& _unitInventoryConfiguration;
    IUnitInventoryViewConfiguration& _unitInventoryViewConfiguration;
    IDefaultUnitInventoryConfiguration& _defaultUnitInventoryConfiguration;
    IPlayerProvider& _playerProvider;
    IPaymentService& _paymentService;
};

}  // namespace game
