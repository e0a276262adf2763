#pragma once
#include "engine/base/Delegate.h"

namespace game {
using namespace engine;

struct AmmoId;
struct WeaponId;
struct WeaponInventorySetState;

struct DeathPenalty {
    /// Halves the rounds in each weapon's clip and in the bag. Weapons with one round or none are taken away.
    static void HalveAmmo(WeaponInventorySetState& set, const Delegate<AmmoId(const WeaponId&)>& ammoOf);
};

}  // namespace game
