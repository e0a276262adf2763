/*
 * Keeps returned units for reuse: NPCs leave in the order they came, and retrieving the player
 * doesn't empty his slot.
 */
#include "game/units/factory/UnitPool.h"

#include <algorithm>

#include "game/common/Binding.h"
#include "game/units/IUnit.h"

namespace game {

BINDING(UnitPool) { builder.BindInterfacesTo<UnitPool>(); }

IUnit* UnitPool::TryRetrieve(bool isPlayer) {
    if (isPlayer) return _player.Get();
    while (!_pool.empty()) {
        Ref<IUnit> first = _pool.front();
        _pool.pop_front();
        if (first != nullptr) return first.Get();  // nullptr: its scene object was destroyed meanwhile
    }
    return nullptr;
}

void UnitPool::Return(IUnit* unit) {
    if (unit->IsPlayer()) {
        _player = unit;
    } else {
        // Return a unit once per retrieval: queued twice, it would be handed to two callers.
        _pool.emplace_back(unit);
    }
}

bool UnitPool::Contains(const IUnit* unit) const {
    // Searches the NPC queue only, so the player is not found here.
    return std::any_of(_pool.begin(), _pool.end(), [unit](const Ref<IUnit>& one) { return one == unit; });
}

}  // namespace game
