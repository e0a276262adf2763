#pragma once

namespace game {

class IUnit;

struct PlayerHealthUtility {
    /// Up to that part of what the unit can have; never down.
    static void Restore(IUnit& unit, float fraction = 1);
};

}  // namespace game
