/*
 * Changes and reads the amounts in an inventory. A resource passed in serves both as the key that
 * finds the inventory's entry and as the amount to add or take. The entry is changed first; cash
 * then goes to the statistics and the cash view, safe cash to the view alone. A return is an
 * addition whose effect on the income is then undone.
 */
#include "game/metagame/money/ResourceModel.h"

#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"
#include "game/common/Binding.h"
#include "game/metagame/money/ICashViewService.h"
#include "game/metagame/money/Inventory.h"
#include "game/metagame/services/IInternalStatsProvider.h"

namespace game {

BINDING(ResourceModel) { builder.Bind<IResourceModel, ResourceModel>(); }

namespace {

template <class Kind> bool Is(const IResource& resource) { return dynamic_cast<const Kind*>(&resource) != nullptr; }

/// The inventory's entry for this kind and key; nullptr: none.
Resource* Find(Inventory& inventory, const IResource& identity) {
    if (Is<Cash>(identity)) return &inventory.Cash();
    if (Is<SafeCash>(identity)) return &inventory.SafeCash();
    if (Is<HeroToken>(identity)) return &inventory.HeroTokens();
    if (Is<AdToken>(identity)) return &inventory.AdTokens();
    if (Is<InterstitialAdToken>(identity)) return &inventory.InterstitialAdTokens();
    if (auto* shards = dynamic_cast<const CharacterShards*>(&identity)) {
        return &inventory.GetCharacterShards(shards->CharacterId);
    }
    if (auto* parts = dynamic_cast<const CharacterParts*>(&identity)) {
        return &inventory.GetCharacterParts(parts->CharacterId);
    }
    if (auto* chests = dynamic_cast<const ChestSet*>(&identity)) return &inventory.GetChests(chests->ChestId);
    return nullptr;
}
// For callers that can't go on without an entry: a kind that Find doesn't know becomes an error
// here, while CanTakeResource treats it as something that can't be taken.
Resource& Get(Inventory& inventory, const IResource& identity) {
    if (Resource* found = Find(inventory, identity)) return *found;
    throw NotImplementedError("The resource type " + ShortNameOf(typeid(identity)) + " is not supported");
}

}  // namespace

void ResourceModel::AddResource(Inventory& inventory, const IResource& resource) {
    Resource& owned = Get(inventory, resource);
    owned.SetAmount(Resource::Add(owned, resource)->Amount());
    if (Is<Cash>(resource)) {
        _statsProvider.IncrementCumulativeIncome(resource.Amount());
        _cashViewService.AddCash(resource.Amount());
    } else if (Is<SafeCash>(resource)) {
        _cashViewService.AddSafeCash(resource.Amount());
    }
}

void ResourceModel::ReturnResource(Inventory& inventory, const IResource& resource) {
    AddResource(inventory, resource);
    if (!Is<Cash>(resource)) return;
    // AddResource has just counted the amount as income, which a refund is not, so this takes it
    // back; the next line lowers the expense. Paying 30 and getting 30 back leaves both totals as
    // they were.
    _statsProvider.IncrementCumulativeIncome(-resource.Amount());
    _statsProvider.IncrementCumulativeExpense(-resource.Amount());
}

void ResourceModel::TakeResource(Inventory& inventory, const IResource& resource) {
    // The check comes before any change, so a refused take leaves the entry, the statistics and
    // the view untouched. An unknown kind ends here as well, not in Get.
    if (!CanTakeResource(inventory, resource)) throw InvalidOperationError("The resource can't be taken now");
    Resource& owned = Get(inventory, resource);
    owned.SetAmount(Resource::Subtract(owned, resource)->Amount());
    if (Is<Cash>(resource)) {
        _statsProvider.IncrementCumulativeExpense(resource.Amount());
        _cashViewService.SubtractCash(resource.Amount());
    } else if (Is<SafeCash>(resource)) {
        _cashViewService.SubtractSafeCash(resource.Amount());
    }
}

bool ResourceModel::CanTakeResource(Inventory& inventory, const IResource& resource) {
    const Resource* owned = Find(inventory, resource);
    // Having exactly the amount is enough: 50 owned against 50 asked compares as 0.
    return owned != nullptr && Resource::Compare(*owned, resource) >= 0;
}

int ResourceModel::GetResourceAmount(Inventory& inventory, const IResource& resourceIdentity) {
    return Get(inventory, resourceIdentity).Amount();
}

}  // namespace game
