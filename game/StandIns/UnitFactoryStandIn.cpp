/*
 * Binds a unit factory that makes nobody. Spawning a player or an NPC gives null, there is no
 * current player, and prewarming ends at once.
 */
#include "engine/container/Implements.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Units/Factory/IUnitFactory.h"

namespace game {
namespace {

class NoUnits final : public Implements<IUnitFactory> {
public:
    Event<IUnit*>& OnSpawnUnit() override { return _never; }
    Event<IUnit*>& OnReturnUnit() override { return _never; }
    Event<IUnit*>& OnSpawnPlayer() override { return _never; }
    IUnit* Player() const override { return nullptr; }
    Task<> PrewarmNpcAsync(int) override { co_return; }
    Task<> PrewarmAgentsAsync(std::vector<const UnitAgentConfig*>) override { co_return; }
    IUnit* SpawnPlayer(const UnitPreset&, Vector3, Quaternion, float) override { return nullptr; }
    IUnit* SpawnNpc(INpcBlueprint&) override { return nullptr; }
    void Return(IUnit*) override {}

private:
    // One event serves all three getters, which works only while nothing raises it: a raised event
    // would reach spawn, return and player listeners alike.
    Event<IUnit*> _never;
};

}  // namespace

STAND_IN(UnitFactory) { builder.BindInterfacesTo<NoUnits>(); }

}  // namespace game
