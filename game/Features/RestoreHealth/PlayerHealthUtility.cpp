#include "game/Features/RestoreHealth/PlayerHealthUtility.h"

#include <algorithm>

#include "engine/base/Math.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/State/IUnitState.h"

namespace game {

void PlayerHealthUtility::Restore(IUnit& unit, float fraction) {
    IUnitState& state = *unit.State();
    const auto wanted = static_cast<float>(state.HealthLimit().Value()) * fraction;
    state.SetHealth(std::max(state.Health().Value(), engine::Truncate(wanted)));
}

}  // namespace game
