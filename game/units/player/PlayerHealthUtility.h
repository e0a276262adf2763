#pragma once

namespace game {

class IUnit;

struct PlayerHealthUtility {
    /// Raises his health to this share of its maximum; never lowers it.
    static void Restore(IUnit& unit, float fraction = 1);
};

}  // namespace game
