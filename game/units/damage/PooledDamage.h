#pragma once
#include <memory>

#include "game/units/damage/DamageObject.h"

namespace game {

/// A damage that goes back to the pool with whoever holds it.
struct RecycleDamage {
    void operator()(DamageObject* damage) const { damage->Recycle(); }
};
using PooledDamage = std::unique_ptr<DamageObject, RecycleDamage>;

}  // namespace game
