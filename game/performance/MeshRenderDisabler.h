/*
 * Declares a component that shows or hides renderers on an event, and two variants that choose the
 * event. Their Construct calls Follow, which keeps the subscription until the component is
 * destroyed.
 */
#pragma once
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

namespace game {
using namespace engine;

class IRenderingCheatOptions;

class MeshRenderDisabler : public Component {
public:
    void SetMeshRendererState(bool enable);

protected:
    void Follow(Event<bool>& state) {
        _subscription = state.Subscribe({this, &MeshRenderDisabler::SetMeshRendererState});
    }
    // The handler is bound to this component, so it must not be called once the component is gone.
    void OnDestroyed() override { _subscription.End(); }

private:
    // Filled through the component's description, as no code here adds to it.
    std::vector<Ref<Renderer>> _meshRenderers;  // none: all renderers below it at the time of switching
    Subscription _subscription;
    DESCRIBED(MeshRenderDisabler)
};
class BuildingMeshRenderDisabler : public MeshRenderDisabler {
public:
    void Construct(IRenderingCheatOptions* renderingCheatOptions);
    DESCRIBED(BuildingMeshRenderDisabler)
};
class PropsMeshRenderDisabler : public MeshRenderDisabler {
public:
    void Construct(IRenderingCheatOptions* renderingCheatOptions);
    DESCRIBED(PropsMeshRenderDisabler)
};

}  // namespace game
