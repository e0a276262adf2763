#include <memory>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/ui/UiTransform.h"
#include "game/metagame/core/IResource.h"
#include "game/ui/services/IViewAnchorProviderService.h"

namespace game {
namespace {

/// Marks where a resource is counted: what the player earns of it flies there.
class ViewAnchor : public Component {
public:
    void Construct(IViewAnchorProviderService* anchorProviderService) {
        _anchorProviderService = anchorProviderService;
    }

protected:
    void OnEnabled() override {
        if (_anchorProviderService != nullptr) _anchorProviderService->Add(resource, Place());
    }
    void OnDisabled() override {
        if (_anchorProviderService != nullptr) _anchorProviderService->Remove(resource, Place());
    }

private:
    UiTransform* Place() const { return (anchor != nullptr ? *anchor : GetTransform()).AsUi(); }

    Ref<Transform> anchor;  // none: this object itself
    std::shared_ptr<IResource> resource;
    IViewAnchorProviderService* _anchorProviderService = nullptr;  // none when a window is made without the game
    DESCRIBED(ViewAnchor)
};
DESCRIBE(ViewAnchor, anchor, resource)

}  // namespace
}  // namespace game
