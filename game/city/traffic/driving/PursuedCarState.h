#pragma once
#include <memory>
#include <optional>

#include "game/city/traffic/driving/CarSight.h"
#include "game/city/traffic/driving/CarStates.h"

namespace game {

class CarAIWaypointsPath;
class INavigationController;
class IRoadsSystemService;
class IVehicle;

/// Chases a unit: straight at it while there is nothing but road between them, else along the streets, with each bend
/// as tight as the kerb allows. Once nobody is chased any more it finds its way back to the nearest street.
class PursuedCarState final : public AbstractCarState {
public:
    PursuedCarState(CarState& state, const CarConfiguration& configuration, INavigationController& navigationController,
                    IRoadsSystemService& roads, CarSight& sight);
    ~PursuedCarState() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate(float deltaTime) override;
    bool IsInStreet() const;

protected:
    float GetMaxSpeed() const override;
    bool IsStuck() const override;
    bool CanReverse() const override;
    const char* SlowsFor() const override;
    void OnBackedOut() override;

private:
    Vector3 StartPosition() const;
    Vector3 PursuedUnitPosition() const;  // without one: the nearest place in a street
    Vector3 NearestStreet() const;
    const IVehicle* VehicleOfUnit() const;  // nullptr: it is on foot
    bool Rams() const;
    bool Escorts(const IVehicle* vehicle) const;  // drives beside it until it stops
    Vector3 PlaceBeside(const IVehicle& vehicle) const;
    bool WouldCircle(const IVehicle& vehicle) const;
    Vector3 PastOthers(Vector3 way);
    float RoomBeforeThings(Vector3 way) const;
    void CheckUnitIsVisible();
    void UpdateVisibleTargetPosition();
    void UpdateTargetPositionOnPath();
    void UpdatePath();
    void TakePath();
    Vector3 PointOnPath(float metres) const;
    static float FindGround(Vector3 place);
    void FindGoal();
    bool IsRoad(Vector3 to, float endWidth = 1.4f) const;  // all the way there, as wide as the car is

    INavigationController& _navigationController;
    IRoadsSystemService& _roads;
    CarSight& _sight;
    std::optional<float> _roadHeight;                    // none: there are no streets
    std::unique_ptr<CarAIWaypointsPath> _waypointsPath;  // of the first chase, used again
    bool _pursuitUnitIsVisible = false;
    bool _isOnRoad = true;
    bool _isOffRoad = false;     // the way straight to the unit leads over a pavement
    Vector3 _goal{0};            // where it wants to get, and
    Vector3 _targetPosition{0};  // where it steers for now
    bool _isInPark = false;      // the unit
    float _distanceOnPath = 0;   // m
    float _distanceToUnit = 0;   // m
    Passing::Passage _passage;   // past those who are in the way
    float _detourAngle = 0;      // degrees beside its aim, past what it was stuck at …
    float _detourEnd = 0;        // … until then, game time
};

}  // namespace game
