#pragma once
#include "engine/loop/Routine.h"
#include "game/units/attributes/UnitAttribute.h"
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

/// An NPC's body comes to rest, flickers and vanishes; with the attribute StaysLying, only once that is taken away.
class NPCDeathHandler final : public AbstractDeathHandler {
public:
    inline static const UnitAttribute StaysLying{"StaysLying"};

    NPCDeathHandler(IUnit* unit, SignalBus* signalBus) : AbstractDeathHandler(unit, signalBus) {}

private:
    void OnDeathComplete(std::string_view reason) override;
    Routine Flicker();
    void DisableWeapon();
    void DisableUnit();
};

}  // namespace game
