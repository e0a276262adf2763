#include <algorithm>
#include <utility>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "engine/ui/UiTransform.h"
#include "game/common/Binding.h"
#include "game/metagame/core/IResource.h"
#include "game/ui/services/IViewAnchorProviderService.h"

namespace game {
namespace {

/// If a resource has several places, the one shown last counts.
class ViewAnchorProviderService final : public Implements<IViewAnchorProviderService> {
public:
    UiTransform* Get(const IResource& resource) const override {
        for (auto anchor = _anchors.rbegin(); anchor != _anchors.rend(); ++anchor) {
            if (anchor->Resource->IsMatch(resource) && anchor->Place != nullptr) return anchor->Place.Get();
        }
        return nullptr;
    }
    void Add(std::shared_ptr<IResource> resource, UiTransform* anchor) override {
        _anchors.push_back({std::move(resource), anchor});
    }
    void Remove(std::shared_ptr<IResource> resource, UiTransform* anchor) override {
        const auto found = std::ranges::find_if(
            _anchors, [&](const Anchor& other) { return other.Place == anchor && other.Resource->IsMatch(*resource); });
        if (found != _anchors.end()) _anchors.erase(found);
    }

private:
    struct Anchor {
        std::shared_ptr<IResource> Resource;
        Ref<UiTransform> Place;
    };
    std::vector<Anchor> _anchors;  // in the order they were shown
};

}  // namespace

BINDING(ViewAnchorProviderService) { builder.BindInterfacesTo<ViewAnchorProviderService>(); }

}  // namespace game
