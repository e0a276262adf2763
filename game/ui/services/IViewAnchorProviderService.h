#pragma once
#include <memory>

namespace engine {
class UiTransform;
}

namespace game {
using namespace engine;

class IResource;

/// Where on the screen each resource is counted.
class IViewAnchorProviderService {
public:
    virtual ~IViewAnchorProviderService() = default;
    virtual UiTransform* Get(const IResource& resource) const = 0;  // nullptr: nowhere
    virtual void Add(std::shared_ptr<IResource> resource, UiTransform* anchor) = 0;
    virtual void Remove(std::shared_ptr<IResource> resource, UiTransform* anchor) = 0;
};

}  // namespace game
