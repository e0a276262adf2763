#pragma once
#include "engine/base/Delegate.h"

namespace game {
using namespace engine;

struct AmmoId;
struct WeaponId;
struct WeaponInventorySetState;

struct DeathPenalty {
    /// Halves the rounds in each weapon's clip and in the inventory. A weapon with at most one round is lost.
    static void HalveAmmo(WeaponInventorySetState& set, const Delegate<AmmoId(const WeaponId&)>& ammoOf);
};

}  // namespace game
