#pragma once
#include <vector>

#include "engine/base/Vector.h"
#include "game/units/npc/PatrolAreaType.h"

namespace game {
using namespace engine;

/// An NPC's patrol route, and how far it has got.
class NpcControlAreaState {
public:
    bool IsExist() const { return _isExist; }  // there are at least two points
    void SetPatrolPoints(std::vector<Vector3> positions, PatrolAreaType patrolType);
    void UpdatePoint();  // moves on to the next one
    Vector3 GetCurrentPoint() const { return _controlAreaPatrolNodes.at(_currentPoint); }
    void Reset();

private:
    bool _isExist = false;
    std::vector<Vector3> _controlAreaPatrolNodes;
    std::size_t _currentPoint = 0;
    PatrolAreaType _patrolAreaType = PatrolAreaType::Linear;
};

}  // namespace game
