#include "engine/container/Implements.h"
#include "game/Features/Cheats/IMinimapCheatOptions.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {
namespace {

class MinimapCheatOptions final : public Implements<IMinimapCheatOptions> {
public:
    bool IsSmallMap() const override { return false; }
    float ScrollSpeed() const override { return 1; }
    float ZoomSpeed() const override { return 0.15f; }
};

}  // namespace

BINDING(MinimapCheatOptions) { builder.BindInterfacesTo<MinimapCheatOptions>(); }

}  // namespace game
