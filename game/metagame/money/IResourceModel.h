#pragma once

namespace game {

class Inventory;
class IResource;

/// Every change to the wallet goes through here, or the money on screen would be wrong. The caller saves.
class IResourceModel {
public:
    virtual ~IResourceModel() = default;
    virtual void AddResource(Inventory& inventory, const IResource& resource) = 0;
    virtual void TakeResource(Inventory& inventory, const IResource& resource) = 0;
    virtual void ReturnResource(Inventory& inventory, const IResource& resource) = 0;  // as if it had never been taken
    virtual bool CanTakeResource(Inventory& inventory, const IResource& resource) = 0;
    virtual int GetResourceAmount(Inventory& inventory,
                                  const IResource& resourceIdentity) = 0;  // its amount is ignored
};

}  // namespace game
