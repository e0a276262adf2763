#pragma once
#include "engine/base/Vector.h"
#include "game/city/traffic/roads/Road.h"

namespace game {
using namespace engine;

/// A lane of a road as seen by a driver. Points and distances are counted in the direction of travel.
struct RoadContext {
    const game::Road* Road = nullptr;  // nullptr: none; then places are zero, and directions forward
    bool ForwardDirection = false;
    int CurrentLane = 0;
    bool operator==(const RoadContext&) const = default;

    int ForwardLanesCount() const { return Road ? Road->GetLanesCount(ForwardDirection) : 0; }
    bool IsRoadSide() const { return CurrentLane >= ForwardLanesCount(); }
    Vector3 GetInPosition() const;
    Vector3 GetOutPosition() const;
    Vector3 GetPointOnLane(int pointIndex) const;
    Vector3 GetPointOnLane(float distance) const;
    Vector3 GetPointDirection(int pointIndex) const;
    Vector3 GetInDirection() const { return GetPointDirection(0); }
    Vector3 GetOutDirection() const;
    Vector3 GetClosestPointOnLane(Vector3 point, int laneIndex = -1) const;  // below 0: its own lane
    float GetClosestDistance(Vector3 point) const;
};

}  // namespace game
