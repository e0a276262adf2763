/*
 * Contracts for dressing heroes, for obtaining clothes and for showing them in a menu. The first
 * service acts on the IUnitInventory it is given, so the same calls work for whichever skin is
 * passed. Obtaining is a separate, asynchronous step that reports a payment result, and the view
 * service gathers what a screen needs about each item of one type.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/loop/Task.h"
#include "game/common/Ids.h"
#include "game/metagame/clothes/CustomizationItemType.h"
#include "game/metagame/core/Rarity.h"
#include "game/metagame/money/IPaymentService.h"
#include "game/metagame/money/PayResponse.h"

namespace game {
using namespace engine;

class IAvailabilityCondition;
class IPrice;
class IUnitInventory;

/// Manages the heroes' clothes.
class IUnitInventoryService {
public:
    virtual ~IUnitInventoryService() = default;
    virtual void EquipInventory(IUnitInventory& inventory) = 0;                                 // the saved clothes
    virtual void SelectItem(IUnitInventory& inventory, const CustomizationItemId& itemId) = 0;  // without saving
    virtual void EquipItem(IUnitInventory& inventory, const CustomizationItemId& itemId) = 0;   // and saves it
    virtual void UnEquipItem(IUnitInventory& inventory, CustomizationItemType type) = 0;        // back to the default
};
class IUnitInventoryObtainService {
public:
    virtual ~IUnitInventoryObtainService() = default;
    // The arguments are taken by value so that they can live as long as the task, even if the
    // caller's own are gone.
    virtual Task<PayResponse> TryObtain(CustomizationItemId itemId, PaymentMetaData paymentMetaData) = 0;
    virtual bool IsObtained(const CustomizationItemId& itemId) const = 0;
    virtual bool IsAvailable(const CustomizationItemId& itemId, const IAvailabilityCondition* condition) const = 0;
};
struct UnitInventoryViewInfo {
    CustomizationItemId Id;
    // The type has to be written as game::Rarity because the field of the same name hides it
    // inside the struct.
    game::Rarity Rarity = game::Rarity::None;
    LocalizationId Title;
    LocalizationId Description;
    std::shared_ptr<IPrice> Price;
    SpriteAssetId IconId;
    bool IsObtained = false;
    bool IsAvailable = false;
    std::shared_ptr<IAvailabilityCondition> AvailabilityCondition;
    // Shared pointers are compared by address: two infos with equal prices in separate IPrice
    // objects count as different.
    bool operator==(const UnitInventoryViewInfo&) const = default;
};
class IUnitInventoryViewService {
public:
    virtual ~IUnitInventoryViewService() = default;
    virtual std::vector<UnitInventoryViewInfo> GetUnitInventoryViewInfosByType(CustomizationItemType type) const = 0;
};

}  // namespace game
