#pragma once
#include "game/units/shelters/IShelter.h"

namespace game {

/// Whether a shelter is switched on, and how useful it is against the player.
class ShelterState final : public IShelterState {
public:
    explicit ShelterState(IShelter& shelter) : _shelter(shelter) {}
    bool IsActive() const override { return _isActive; }
    bool IsAvailableForHiding() const override { return _isAvailableForHiding; }
    ObstacleState Obstacles() const override { return _obstacles; }
    void SetActive(bool state) override { _isActive = state; }
    void Update(Vector3 playerPosition) override;

private:
    IShelter& _shelter;
    bool _isActive = false;
    bool _isAvailableForHiding = false;
    ObstacleState _obstacles;
};

}  // namespace game
