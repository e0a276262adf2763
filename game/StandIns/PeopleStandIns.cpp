#include "engine/container/Implements.h"
#include "game/Features/Cheats/IPlayerUnitCheats.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/NPC/INpcProvider.h"
#include "game/Units/NPC/NpcController.h"

namespace game {
namespace {

class NoCheats final : public Implements<IPlayerUnitCheats> {
public:
    bool IsGodModeActive() const override { return false; }
    void SetIsGodModeActive(bool) override {}
    bool CanTakeDamage() const override { return true; }
    void SetCanTakeDamage(bool) override {}
};
class NobodyAround final : public Implements<INpcProvider> {
public:
    IReadOnlyReactiveCollection<NpcController*>& ActiveEnemy() override { return _nobody; }
    IReadOnlyReactiveCollection<NpcController*>& TakingDamageNpc() override { return _nobody; }
    std::span<IUnit* const> AliveEnemies() const override { return {}; }
    std::span<IUnit* const> AliveNpcUnits() const override { return {}; }
    IReadOnlyReactiveCollection<NpcController*>& ActiveNPC() override { return _nobody; }
    void Activate(NpcController*) override {}
    void Disable(NpcController*) override {}
    void AddTakingDamageNpc(NpcController*) override {}

private:
    ReactiveCollection<NpcController*> _nobody;
};

}  // namespace

STAND_IN(PlayerUnitCheats) { builder.BindInterfacesTo<NoCheats>(); }
STAND_IN(NpcProvider) { builder.BindInterfacesTo<NobodyAround>(); }

}  // namespace game
