#pragma once
#include <memory>

#include "game/units/damage/DamageObject.h"

namespace game {

/// Owns a damage object, and returns it to the pool in the end.
struct RecycleDamage {
    void operator()(DamageObject* damage) const { damage->Recycle(); }
};
using PooledDamage = std::unique_ptr<DamageObject, RecycleDamage>;

}  // namespace game
