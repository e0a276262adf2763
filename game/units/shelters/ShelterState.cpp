#include "game/units/shelters/ShelterState.h"

#include "game/units/shelters/ShelterUtility.h"

namespace game {

void ShelterState::Update(Vector3 playerPosition) {
    _isAvailableForHiding = _isActive && ShelterUtility::CanHideFrom(_shelter, playerPosition);
    if (_isAvailableForHiding) {
        _obstacles = _shelter.GetObstacleStateForTarget(playerPosition);
    }
}

}  // namespace game
