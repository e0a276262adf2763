#include "game/vehicles/VehicleView.h"

#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(VehicleView, _allRenderers)

void VehicleView::OnCreated() {
    if (!_allRenderers.empty()) return;
    for (Renderer* renderer : Object().GetAllInChildren<Renderer>(true)) _allRenderers.emplace_back(renderer);
}

void VehicleView::Replace(Renderer& from, Renderer& to) {
    to.SetForcedOff(from.IsForcedOff());
    from.SetForcedOff(true);
    for (Ref<Renderer>& renderer : _allRenderers) {
        if (renderer.Get() == &from) renderer = &to;
    }
}

void VehicleView::SetForceDisable(bool forceDisable) {
    for (const Ref<Renderer>& renderer : _allRenderers) {
        if (renderer) renderer->SetForcedOff(forceDisable);
    }
}

}  // namespace game
