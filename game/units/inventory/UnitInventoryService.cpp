#include "game/units/inventory/UnitInventoryService.h"

#include <algorithm>

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/clothes/AvailabilityConditions.h"
#include "game/metagame/clothes/IDefaultUnitInventoryConfiguration.h"
#include "game/metagame/clothes/IUnitInventoryViewConfiguration.h"
#include "game/metagame/clothes/UnitInventorySetConfig.h"
#include "game/metagame/clothes/UnitInventoryViewConfig.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"
#include "game/units/IUnit.h"
#include "game/units/inventory/IUnitInventory.h"
#include "game/units/inventory/UnitInventoryConfiguration.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {

BINDING(UnitInventoryService) { builder.BindInterfacesTo<UnitInventoryService>(); }

UnitInventoryService::UnitInventoryService(IGameStateStorage* gameStateStorage,
                                           IUnitInventoryConfiguration* unitInventoryConfiguration,
                                           IUnitInventoryViewConfiguration* unitInventoryViewConfiguration,
                                           IDefaultUnitInventoryConfiguration* defaultUnitInventoryConfiguration,
                                           IPlayerProvider* playerProvider, IPaymentService* paymentService)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _unitInventoryConfiguration(*unitInventoryConfiguration),
      _unitInventoryViewConfiguration(*unitInventoryViewConfiguration),
      _defaultUnitInventoryConfiguration(*defaultUnitInventoryConfiguration),
      _playerProvider(*playerProvider),
      _paymentService(*paymentService) {}

CustomizationInventorySetState& UnitInventoryService::State() const {
    return _gameStateStorage.Get()->CustomizationInventorySet;
}

const CustomizationItemId& UnitInventoryService::DefaultOf(CustomizationItemType type) const {
    const CustomizationItemId* item = _defaultUnitInventoryConfiguration.DefaultItems().Find(type);
    if (item == nullptr) {
        throw KeyNotFoundError("Nothing is worn by default at " + NameOf(type));
    }
    return *item;
}

bool UnitInventoryService::WearsOtherSuit() const {
    const CustomizationItemId* suit = State().EquippedItems.Items.Find(CustomizationItemType::Suit);
    return suit != nullptr && !(*suit == DefaultOf(CustomizationItemType::Suit));
}

IUnitInventory* UnitInventoryService::OfPlayer() const {
    IUnit* player = _playerProvider.Player();
    return player == nullptr ? nullptr : player->UnitInventory();
}

// ---- wearing

void UnitInventoryService::Wear(IUnitInventory& inventory, const IUnitInventoryItemConfig& item) {
    if (const auto* suit = dynamic_cast<const SuitConfig*>(&item)) {
        for (const UnitInventoryItemConfig& piece : suit->Clothes) inventory.EquipClothes(piece);
    } else if (const auto* piece = dynamic_cast<const UnitInventoryItemConfig*>(&item)) {
        inventory.EquipClothes(*piece);
    }
}

void UnitInventoryService::Equip(IUnitInventory& inventory, const IUnitInventoryItemConfig& item) {
    Wear(inventory, item);
    auto& worn = State().EquippedItems.Items;
    if (const auto* suit = dynamic_cast<const SuitConfig*>(&item)) {
        for (const UnitInventoryItemConfig& piece : suit->Clothes) {
            worn[piece.Type()] = CustomizationItemId(piece.Id());
        }
    }
    worn[item.Type()] = CustomizationItemId(item.Id());
}

/// A suit is worn over his own clothes, and comes off when he puts on any single item.
std::vector<const IUnitInventoryItemConfig*> UnitInventoryService::OutfitWith(const CustomizationItemId& itemId) const {
    const IUnitInventoryItemConfig& item = _unitInventoryConfiguration.GetInventoryItemConfig(itemId);
    if (item.Type() != CustomizationItemType::Suit && !WearsOtherSuit()) return {&item};
    const CustomizationItemId& noSuit = DefaultOf(CustomizationItemType::Suit);
    std::vector<const IUnitInventoryItemConfig*> items{&_unitInventoryConfiguration.GetInventoryItemConfig(noSuit)};
    const auto& underSuit = State().OwnClothes.Items;
    for (const auto& [type, piece] : (underSuit.Count() > 0 ? underSuit : State().EquippedItems.Items).Items()) {
        if (type == CustomizationItemType::Suit || !_unitInventoryConfiguration.IsExists(piece)) continue;
        items.push_back(&_unitInventoryConfiguration.GetInventoryItemConfig(piece));
    }
    if (!(itemId == noSuit)) items.push_back(&item);
    return items;
}

void UnitInventoryService::EquipItem(IUnitInventory& inventory, const CustomizationItemId& itemId) {
    const std::vector<const IUnitInventoryItemConfig*> outfit = OutfitWith(itemId);
    auto& own = State().OwnClothes.Items;
    if (own.Count() == 0) own = State().EquippedItems.Items;
    IUnitInventory* player = OfPlayer();
    for (const IUnitInventoryItemConfig* item : outfit) {
        Equip(inventory, *item);
        if (player != nullptr && player != &inventory) Wear(*player, *item);
    }
    if (!WearsOtherSuit()) own.Clear();
    _gameStateStorage.Save();
}

void UnitInventoryService::SelectItem(IUnitInventory& inventory, const CustomizationItemId& itemId) {
    for (const IUnitInventoryItemConfig* item : OutfitWith(itemId)) Wear(inventory, *item);
}

void UnitInventoryService::UnEquipItem(IUnitInventory& inventory, CustomizationItemType type) {
    EquipItem(inventory, DefaultOf(type));
}

void UnitInventoryService::EquipInventory(IUnitInventory& inventory) {
    const auto& worn = State().EquippedItems.Items;
    if (WearsOtherSuit()) {
        EquipItem(inventory, CustomizationItemId(*worn.Find(CustomizationItemType::Suit)));
        return;
    }
    std::vector<CustomizationItemId> pieces;  // a copy, as putting them on changes the saved list
    for (const auto& [type, item] : worn.Items()) {
        if (type != CustomizationItemType::Suit) pieces.push_back(item);
    }
    for (const CustomizationItemId& piece : pieces) EquipItem(inventory, piece);
}

// ---- owning

bool UnitInventoryService::IsAvailable(const CustomizationItemId& itemId,
                                       const IAvailabilityCondition* condition) const {
    const auto& unlocked = State().UnlockedItemSet;
    return std::find(unlocked.begin(), unlocked.end(), itemId) != unlocked.end() ||
           dynamic_cast<const AvailableByDefaultCondition*>(condition) != nullptr;
}

// Anything free and available becomes his when it is first checked.
bool UnitInventoryService::IsObtained(const CustomizationItemId& itemId) const {
    const auto& obtained = State().ObtainedItemSet;
    if (std::find(obtained.begin(), obtained.end(), itemId) != obtained.end()) return true;
    const UnitInventoryItemViewConfig* view = _unitInventoryViewConfiguration.GetViewConfig(itemId);
    if (view == nullptr || !IsAvailable(itemId, view->AvailabilityCondition.get())) return false;
    if (view->Price != nullptr && dynamic_cast<const FreePrice*>(view->Price.get()) == nullptr) return false;
    ObtainItem(itemId);
    return true;
}

void UnitInventoryService::ObtainItem(const CustomizationItemId& itemId) const {
    CustomizationInventorySetState& state = State();
    std::erase(state.UnlockedItemSet, itemId);
    auto& obtained = state.ObtainedItemSet;
    if (std::find(obtained.begin(), obtained.end(), itemId) == obtained.end()) obtained.push_back(itemId);
    _gameStateStorage.Save();
}

Task<PayResponse> UnitInventoryService::TryObtain(CustomizationItemId itemId, PaymentMetaData paymentMetaData) {
    const UnitInventoryItemViewConfig* view = _unitInventoryViewConfiguration.GetViewConfig(itemId);
    if (view == nullptr) {
        throw KeyNotFoundError("The shop has no clothes with id " + itemId.Text());
    }
    PayResponse response = co_await _paymentService.TryPay(view->Price, std::move(paymentMetaData));
    if (response.ResponseState == ResponseState::Success) ObtainItem(itemId);
    co_return response;
}

}  // namespace game
