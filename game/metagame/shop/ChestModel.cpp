/*
 * Opens chests: checks that the player has one, rolls its content pack and takes the chest from
 * the inventory. The drops are only returned, so the caller must grant them. CanOpen and Open ask
 * about the same single chest, which keeps the two in agreement.
 */
#include "game/metagame/shop/ChestModel.h"

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/metagame/core/ChestDrop.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/money/IResourceModel.h"
#include "game/metagame/shop/ContentPack.h"
#include "game/metagame/shop/IChestConfiguration.h"

namespace game {

BINDING(ChestModel) { builder.Bind<IChestModel, ChestModel>(); }

ChestModel::ChestModel(IResourceModel* resourceModel, IChestConfiguration* chestConfiguration,
                       IContentPackConfiguration* contentPackConfiguration)
    : _resourceModel(AssertUtils::NotNull(resourceModel, "resourceModel")),
      _chestConfiguration(AssertUtils::NotNull(chestConfiguration, "chestConfiguration")),
      _contentPackConfiguration(AssertUtils::NotNull(contentPackConfiguration, "contentPackConfiguration")) {}

ChestDropResult ChestModel::Open(Inventory& inventory, ChestId chestId) {
    if (!CanOpen(inventory, chestId)) throw InvalidOperationError("Can't open chest now");
    // Before anything else, so that a chest that can't be filled stays closed.
    ContentPack pack(_chestConfiguration.GetContentPack(chestId), &_contentPackConfiguration,
                     RandomServiceProvider::GetDefault());
    std::vector<ChestDropItem> items;
    // Each drop gets its own new id, so two equal drops can still be told apart.
    for (const ContentItem& item : pack.DropContent()) items.emplace_back(Guid::New(), item);
    // Taken last, after the roll has succeeded, so an exception above costs the player nothing.
    _resourceModel.TakeResource(inventory, ChestSet(chestId, 1));
    return {chestId, std::move(items)};
}

bool ChestModel::CanOpen(Inventory& inventory, ChestId chestId) {
    return _resourceModel.CanTakeResource(inventory, ChestSet(chestId, 1));
}

}  // namespace game
