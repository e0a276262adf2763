#pragma once
#include "game/city/traffic/driving/RoadCarState.h"

namespace game {

/// The car drives across a crossing.
class TurnCarState final : public RoadCarState {
public:
    using RoadCarState::RoadCarState;
    void Enter() override;
    void Exit() override;
    void OnUpdate(float deltaTime) override;
    Vector3 PointAhead(float metres) const override;
    float Astray() const override;

protected:
    float GetMaxSpeed() const override;
    bool IsStuck() const override;
    void OnBackedOut() override;

private:
    void LookAhead();
    void GoRound();
    Vector3 PointOnWay(float at) const;  // on the crossing, or beside the path during a detour

    Vector3 _outPosition{0}, _endDirection{0};
    float _turnDistance = 0;
    float _place = 0;  // m along the path
    float _lastFreeMovementTime = 0;
};

}  // namespace game
