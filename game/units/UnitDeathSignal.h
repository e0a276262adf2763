#pragma once

namespace game {

class IUnit;

struct UnitDeathSignal {
    IUnit* Unit = nullptr;
};

}  // namespace game
