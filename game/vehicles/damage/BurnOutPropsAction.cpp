#include <utility>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/units/damage/AbstractPropsAction.h"
#include "game/vehicles/VehicleView.h"
#include "game/vehicles/damage/GlassDO.h"

namespace game {
namespace {

/// Makes a wreck of a vehicle that blew up: sooty all over, where it was dented too, without windows or lamps.
class BurnOutPropsAction : public AbstractPropsAction {
public:
    void Invoke() override;
    void Restore() override;

private:
    struct Clean {
        Ref<Renderer> Part;
        std::vector<const Material*> Materials;
    };
    const Material* material = nullptr;
    std::vector<Clean> _clean;

    DESCRIBED(BurnOutPropsAction)
};

DESCRIBE(BurnOutPropsAction, material)

void BurnOutPropsAction::Invoke() {
    Restore();
    const VehicleView* vehicle = Object().GetInParents<VehicleView>(true);
    if (vehicle == nullptr) return;
    for (GlassDO* glass : vehicle->Object().GetAllInChildren<GlassDO>(true)) glass->Kill();
    for (const Ref<Renderer>& part : vehicle->Renderers()) {
        if (!part) continue;
        constexpr std::size_t MostSlots = 4;
        _clean.push_back({part, part->ReplaceMaterials(std::vector(MostSlots, material))});
    }
}

void BurnOutPropsAction::Restore() {
    for (Clean& clean : std::exchange(_clean, {})) {
        if (clean.Part) clean.Part->ReplaceMaterials(std::move(clean.Materials));
    }
}

}  // namespace
}  // namespace game
