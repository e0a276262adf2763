/*
 * Declares the resource model, which holds no amounts itself: each call gets the inventory to work
 * on, so one instance can serve several.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/money/IResourceModel.h"

namespace game {
using namespace engine;

class ICashViewService;
class IInternalStatsProvider;

class ResourceModel final : public Implements<IResourceModel> {
public:
    ResourceModel(IInternalStatsProvider* statsProvider, ICashViewService* cashViewService)
        : _statsProvider(*statsProvider), _cashViewService(*cashViewService) {}

    void AddResource(Inventory& inventory, const IResource& resource) override;
    void TakeResource(Inventory& inventory, const IResource& resource) override;
    void ReturnResource(Inventory& inventory, const IResource& resource) override;
    bool CanTakeResource(Inventory& inventory, const IResource& resource) override;
    int GetResourceAmount(Inventory& inventory, const IResource& resourceIdentity) override;

private:
    // Told of cash alone. Kept as a reference, so the provider must outlive the model.
    IInternalStatsProvider& _statsProvider;
    // Told of both cash and safe cash.
    ICashViewService& _cashViewService;
};

}  // namespace game
