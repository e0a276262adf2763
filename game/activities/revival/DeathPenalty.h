#pragma once
#include "engine/base/Delegate.h"

namespace game {
using namespace engine;

struct AmmoId;
struct WeaponId;
struct WeaponInventorySetState;

struct DeathPenalty {
    /// Takes half of what each weapon has in its clip and in the bag. One that had a single round, or none, goes too.
    static void HalveAmmo(WeaponInventorySetState& set, const Delegate<AmmoId(const WeaponId&)>& ammoOf);
};

}  // namespace game
