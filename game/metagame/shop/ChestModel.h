/*
 * Declares the model that tells whether a chest can be opened and opens it. It keeps no state of
 * its own: the inventory comes with each call, and the collaborators are held as references that
 * must outlive it.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/shop/IChestModel.h"

namespace game {
using namespace engine;

class IChestConfiguration;
class IContentPackConfiguration;
class IRandomService;
class IResourceModel;

class ChestModel final : public Implements<IChestModel> {
public:
    ChestModel(IResourceModel* resourceModel, IChestConfiguration* chestConfiguration,
               IContentPackConfiguration* contentPackConfiguration);

    ChestDropResult Open(Inventory& inventory, ChestId chestId) override;
    bool CanOpen(Inventory& inventory, ChestId chestId) override;

private:
    IResourceModel& _resourceModel;
    IChestConfiguration& _chestConfiguration;
    IContentPackConfiguration& _contentPackConfiguration;
};

}  // namespace game
