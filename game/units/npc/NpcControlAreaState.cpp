#include "game/units/npc/NpcControlAreaState.h"

#include "engine/base/Errors.h"
#include "engine/base/Random.h"

namespace game {

namespace {

std::size_t AnyOf(std::size_t count) {
    return count == 0 ? 0 : static_cast<std::size_t>(Random::Range(0, static_cast<int>(count)));
}

}  // namespace

void NpcControlAreaState::SetPatrolPoints(std::vector<Vector3> positions, PatrolAreaType patrolType) {
    _controlAreaPatrolNodes = std::move(positions);
    _patrolAreaType = patrolType;
    _isExist = _controlAreaPatrolNodes.size() >= 2;
    _currentPoint = patrolType == PatrolAreaType::Random ? AnyOf(_controlAreaPatrolNodes.size()) : 0;
}

void NpcControlAreaState::UpdatePoint() {
    std::size_t count = _controlAreaPatrolNodes.size();
    if (count == 0) return;
    switch (_patrolAreaType) {
        case PatrolAreaType::Linear:
            _currentPoint = (_currentPoint + 1) % count;
            break;
        case PatrolAreaType::LinearReverse:
            _currentPoint = (_currentPoint + count - 1) % count;
            break;
        case PatrolAreaType::Random:
            _currentPoint = AnyOf(count);
            break;
        default:
            throw ArgumentOutOfRangeError("There is no such way to patrol");
    }
}

void NpcControlAreaState::Reset() {
    _controlAreaPatrolNodes.clear();
    _isExist = false;
}

}  // namespace game
