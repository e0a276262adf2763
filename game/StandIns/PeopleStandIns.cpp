/*
 * Binds player cheats that cannot be switched on; both setters are ignored.
 */
#include "engine/container/Implements.h"
#include "game/Features/Cheats/IPlayerUnitCheats.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {
namespace {

class NoCheats final : public Implements<IPlayerUnitCheats> {
public:
    bool IsGodModeActive() const override { return false; }
    void SetIsGodModeActive(bool) override {}
    // True where god mode is false: without cheats the hero can be hurt, even after
    // SetCanTakeDamage(false).
    bool CanTakeDamage() const override { return true; }
    void SetCanTakeDamage(bool) override {}
};

}  // namespace

STAND_IN(PlayerUnitCheats) { builder.BindInterfacesTo<NoCheats>(); }

}  // namespace game
