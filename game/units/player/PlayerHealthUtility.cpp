#include "game/units/player/PlayerHealthUtility.h"

#include <algorithm>

#include "engine/base/Math.h"
#include "game/units/IUnit.h"
#include "game/units/state/IUnitState.h"

namespace game {

void PlayerHealthUtility::Restore(IUnit& unit, float fraction) {
    IUnitState& state = *unit.State();
    const auto wanted = static_cast<float>(state.HealthLimit().Value()) * fraction;
    state.SetHealth(std::max(state.Health().Value(), engine::Truncate(wanted)));
}

}  // namespace game
