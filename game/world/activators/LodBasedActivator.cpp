/*
 * Turns level changes from a grid into an on or off state by asking a predicate. The constructor
 * registers with the grid, and Dispose() takes that back.
 */
#include "game/world/activators/LodBasedActivator.h"

#include <utility>

namespace game {

LodBasedActivator::LodBasedActivator(Vector3 position, ICustomLodGrid* lodGrid, Predicate activationPredicate)
    : _position(position), _activationPredicate(std::move(activationPredicate)), _lodGrid(lodGrid) {
    std::array<int, 2> cell{};
    // If the grid refuses, the address stays at -1 and Dispose() has nothing to unregister.
    if (lodGrid->TryRegister(this, cell)) _address = cell;
}

void LodBasedActivator::SetIsActive(bool isActive) {
    if (isActive == _isActive) return;
    _isActive = isActive;
    _onChangeState(isActive);
}

void LodBasedActivator::SetLod(int lod) {
    if (lod == _currentLODIndex) return;
    // The new level is stored before the predicate and the listeners run.
    const int previous = std::exchange(_currentLODIndex, lod);
    SetIsActive(_activationPredicate(lod, previous));
}

void LodBasedActivator::Dispose() {
    if (IsAddressExist()) _lodGrid->Unregister(this);
    _address = {-1, -1};
}

}  // namespace game
