#pragma once
#include "engine/loop/Routine.h"
#include "game/units/death/AbstractDeathHandler.h"

namespace game {

struct DeathHandlerUtility {
    static std::shared_ptr<IDeathHandler> GetDeathController(IUnit* unit, SignalBus* signalBus);
};

class PlayerDeathHandler final : public AbstractDeathHandler {
public:
    PlayerDeathHandler(IUnit* unit, SignalBus* signalBus) : AbstractDeathHandler(unit, signalBus) {}

private:
    void OnDeathComplete(std::string_view reason) override;
};

/// An NPC's body comes to rest, flickers and vanishes.
class NPCDeathHandler final : public AbstractDeathHandler {
public:
    NPCDeathHandler(IUnit* unit, SignalBus* signalBus) : AbstractDeathHandler(unit, signalBus) {}

private:
    void OnDeathComplete(std::string_view reason) override;
    Routine Flicker();
    void DisableWeapon();
    void DisableUnit();
};

}  // namespace game
