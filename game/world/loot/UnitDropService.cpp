/*
 * Turns a unit's death into pickups by two weighted draws: one among the drop items that suit the
 * unit, then one among the entries of each chosen item. Initialize subscribes to the death signal;
 * from there OnUnitDeath filters and clones the items, Drop picks an entry and Spawn throws the
 * pickup that fits its content. The service keeps nothing between deaths.
 */
#include "game/world/loot/UnitDropService.h"

#include <algorithm>

#include "game/common/Binding.h"
#include "game/common/EnumerableExtensions.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/common/signals/ISignalObservable.h"
#include "game/metagame/core/Contents.h"
#include "game/units/IUnit.h"
#include "game/units/UnitDeathSignal.h"
#include "game/units/attributes/Conditions.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/loot/CollectableLoot.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/weapon/TestWeapon.h"
#include "game/units/state/IUnitState.h"
#include "game/world/loot/DropItems.h"
#include "game/world/loot/ISpawnLootManager.h"
#include "game/world/loot/UnitDropConfig.h"

namespace game {

static const UnitAttribute s_carriesCash{"CarriesCash"};  // and drops it for certain

BINDING(UnitDropService) { builder.BindInterfacesTo<UnitDropService>(); }

UnitDropService::UnitDropService(ISignalObservable* signalObservable, ISpawnLootManager* spawnLootManager,
                                 IDropConfigurations* dropConfigurations)
    : _signalObservable(AssertUtils::NotNull(signalObservable, "signalObservable")),
      _spawnLootManager(AssertUtils::NotNull(spawnLootManager, "spawnLootManager")),
      _dropConfigurations(AssertUtils::NotNull(dropConfigurations, "dropConfigurations")) {}

void UnitDropService::Initialize() {
    _signalObservable.Subscribe<UnitDeathSignal>({this, &UnitDropService::OnUnitDeath});
}

// False without a weapon controller, without an active weapon, or when the weapon's id is on the
// configured list.
bool UnitDropService::CanDropWeapon(const IUnit& unit) const {
    const IWeaponController* controller = unit.WeaponController();
    const TestWeapon* weapon = controller == nullptr ? nullptr : controller->CurrentActiveWeapon();
    const std::span<const WeaponId> kept = _dropConfigurations.NonDroppableWeaponSet();
    return weapon != nullptr && std::find(kept.begin(), kept.end(), weapon->Id()) == kept.end();
}

void UnitDropService::OnUnitDeath(const UnitDeathSignal& signal) {
    IUnit& unit = *signal.Unit;
    if (unit.IsPlayer() || unit.State()->Attributes()->HasAny(_dropConfigurations.IgnoreDropAttributeSet())) return;
    const bool carriesCash = unit.State()->Attributes()->Has(s_carriesCash);
    std::vector<std::shared_ptr<IDropItem>> candidates;
    for (const std::shared_ptr<IDropItem>& item : _dropConfigurations.BaseDrop()) {
        if (item->BlockDropCondition() && item->BlockDropCondition()->IsPassed(&unit)) continue;
        // Unsuitable items are left out before the draw, so they can't use up one of the places in
        // MaxDropItemsAmount.
        if (dynamic_cast<const WeaponDropItem*>(item.get()) != nullptr && !CanDropWeapon(unit)) continue;
        // For a unit with this attribute only cash items stay in the draw.
        if (carriesCash && dynamic_cast<const CashDropItem*>(item.get()) == nullptr) continue;
        // The configured items serve every death, while Initialize ties an item to one unit, so
        // each death works on clones. Weights are read only after Initialize.
        candidates.push_back(item->Clone());
        candidates.back()->Initialize(&unit);
    }
    const auto weight = [](const std::shared_ptr<IDropItem>& item) { return item->Weight(); };
    // The draw hands back pointers to elements of candidates, so the vector must not change before
    // the loop ends.
    for (const std::shared_ptr<IDropItem>* item : EnumerableExtensions::SelectWeightedRandom(
             candidates, weight, RandomServiceProvider::GetDefault(), _dropConfigurations.MaxDropItemsAmount())) {
        Drop(**item, unit);
    }
}

void UnitDropService::Drop(const IDropItem& item, IUnit& unit) {
    if (item.Drop().empty()) return;
    const bool isWeaponSure = unit.State()->Attributes()->Has(UnitAttributesUtility::DeadInMelee);
    // After a death in melee a weapon entry weighs 100 whatever its own chance; the others keep
    // theirs, so 0.25 weighs 25.
    const auto weight = [&](const DropConfig& config) {
        return isWeaponSure && dynamic_cast<const WeaponContent*>(config.Content.get()) ? 100 : config.DropChance();
    };
    const DropConfig* config =
        EnumerableExtensions::SelectWeightedRandom(item.Drop(), weight, RandomServiceProvider::GetDefault());
    // The draw may yield no entry; then this item drops nothing.
    if (config) Spawn(*config, unit);
}

// The type of the content decides the class of the pickup. Content of another type, or none,
// matches no test and spawns nothing.
void UnitDropService::Spawn(const DropConfig& config, IUnit& unit) {
    const auto spawn = [&]<class Kind>() -> CollectableLoot* {
        return _spawnLootManager.SpawnThrowable<Kind>(config.DropContainerID, unit.Body()->Transform());
    };
    const IWorldLootContent* content = config.Content.get();
    CollectableLoot* loot = nullptr;
    if (dynamic_cast<const ResourceContent*>(content)) loot = spawn.template operator()<CollectableLoot>();
    if (dynamic_cast<const WeaponContent*>(content)) loot = spawn.template operator()<CollectableWeapon>();
    if (dynamic_cast<const HealContent*>(content)) loot = spawn.template operator()<CollectableHeal>();
    if (loot) loot->Setup(config.Content, true);
}

}  // namespace game
