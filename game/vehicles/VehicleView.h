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

/// Hides the whole vehicle; it can still be touched.
class VehicleView : public Component, public IVehicleView {
public:
    void SetForceDisable(bool forceDisable) override;
    /// From now on the second is shown in place of the first, if the vehicle is.
    void Replace(Renderer& from, Renderer& to);

protected:
    void OnCreated() override;

private:
    std::vector<Ref<Renderer>> _allRenderers;  // left out: all below it

    DESCRIBED(VehicleView)
};

}  // namespace game
