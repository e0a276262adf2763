#pragma once
#include <memory>

#include "game/city/traffic/CarStates.h"

namespace game {

class CarAIWaypointsPath;
class INavigationController;
class IVehicle;

/// Chases a unit: straight at it while it is in sight, else along the streets.
class PursuedCarState final : public AbstractCarState {
public:
    PursuedCarState(CarState& state, const CarConfiguration& configuration,
                    INavigationController& navigationController);
    ~PursuedCarState() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate(float deltaTime) override;

protected:
    float GetMaxSpeed() const override;
    void OnBackedOut() override;

private:
    Vector3 StartPosition() const;
    Vector3 PursuedUnitPosition() const;
    const IVehicle* VehicleOfUnit() const;  // nullptr: it is on foot
    void CheckUnitIsVisible();
    void UpdateVisibleTargetPosition();
    void UpdateTargetPositionOnPath(float deltaTime);
    void UpdatePath();
    void TakePath();

    INavigationController& _navigationController;
    std::unique_ptr<CarAIWaypointsPath> _waypointsPath;  // of the first chase, used again
    bool _pursuitUnitIsVisible = false;
    Vector3 _targetPosition{0};
    float _distanceOnPath = 0;  // m
    float _distanceToUnit = 0;  // m
    float _detourAngle = 0;     // degrees beside its aim, past what it was stuck at …
    float _detourEnd = 0;       // … until then, game time
};

}  // namespace game
