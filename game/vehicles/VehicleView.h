#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/vehicles/IVehicleInput.h"

namespace engine {
class Renderer;
}

namespace game {
using namespace engine;

/// Hides the whole vehicle; it still has its colliders.
class VehicleView : public Component, public IVehicleView {
public:
    void SetForceDisable(bool forceDisable) override;
    /// From now on, shows the second renderer instead of the first, whenever the vehicle is visible.
    void Replace(Renderer& from, Renderer& to);
    const std::vector<Ref<Renderer>>& Renderers() const { return _allRenderers; }

protected:
    void OnCreated() override;

private:
    std::vector<Ref<Renderer>> _allRenderers;  // if empty, all below it

    DESCRIBED(VehicleView)
};

}  // namespace game
