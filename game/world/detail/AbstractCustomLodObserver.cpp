/*
 * Keeps an object registered in the grid cell it stands in, and passes changes of its level of
 * detail on to the derived class. UpdateCell does nothing while the cell stays the same; otherwise
 * it leaves the old cell before trying the new one.
 */
#include "game/world/detail/AbstractCustomLodObserver.h"

#include <utility>

#include "engine/base/Geometry.h"
#include "game/world/detail/CustomLodManager.h"

namespace game {

DESCRIBE(AbstractCustomLodObserver)

void AbstractCustomLodObserver::OnCreated() {
    if (const CustomLodManager* manager = CustomLodManager::Instance()) _lodGrid = GetGrid(*manager);
    OnAwake();
}
void AbstractCustomLodObserver::OnDestroyed() {
    if (IsAddressExist() && _lodGrid) _lodGrid->Unregister(this);
}

void AbstractCustomLodObserver::SetLod(int lod) {
    if (lod == _currentLODIndex) return;
    OnSetLod(lod, _currentLODIndex);
    _currentLODIndex = lod;
}

void AbstractCustomLodObserver::TryRegisterToGrid() {
    std::array<int, 2> cell;
    // Stored only on success, as a valid address means being registered.
    if (_lodGrid && _lodGrid->TryRegister(this, cell)) _address = cell;
}
void AbstractCustomLodObserver::UnregisterFromGrid() {
    if (!IsAddressExist()) return;
    if (_lodGrid) _lodGrid->Unregister(this);
    // Forgets the level, so that the next SetLod isn't dismissed as unchanged.
    _currentLODIndex = -1;
    _address = InvalidAddress;
    OnUnregisterFromGrid();
}
void AbstractCustomLodObserver::UpdateCell() {
    if (!_lodGrid) return;
    const Vector3 position = Position();
    std::array<int, 2> cell;
    const bool isInside = _lodGrid->TryGetCellIndex(OnGround(position), cell);
    if (IsAddressExist() && isInside && cell == _address) return;
    UnregisterFromGrid();
    if (isInside) TryRegisterToGrid();
}

}  // namespace game
