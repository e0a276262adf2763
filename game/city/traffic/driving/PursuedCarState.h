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

/// Chases a unit: straight at it while there is only road between them, otherwise along the streets, taking each bend
/// as tightly as the kerb allows. When the chase is over it finds its way back to the nearest street.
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
    float LeastEagerness() const override;
    bool CanReverse() const override;
    const char* SlowsFor() const override;
    void OnBackedOut() override;

private:
    Vector3 StartPosition() const;
    Vector3 PursuedUnitPosition() const;    // without a unit: the nearest place on a street
    Vector3 Street(float along) const;      // this many metres along the lane from its nearest point
    const IVehicle* VehicleOfUnit() const;  // nullptr: on foot
    bool Rams() const;
    void SetCrushesHedges(bool crushes) const;
    bool Escorts(const IVehicle* vehicle) const;  // drives beside it until it stops
    Vector3 PlaceBeside(const IVehicle& vehicle) const;
    bool WouldCircle(const IVehicle& vehicle) const;
    Vector3 PastOthers(Vector3 way);
    Vector3 BrakeInTime(Vector3 way, const IUnit& quarry);
    Course CourseAlong(Vector3 way) const;
    void CheckUnitIsVisible();
    void UpdateVisibleTargetPosition();
    void UpdateTargetPositionOnPath();
    void UpdatePath();
    void TakePath();
    Vector3 PointOnPath(float metres) const;
    void FindGoal();
    bool IsRoad(Vector3 to, float endWidth = 1.4f) const;  // all the way there, for the car's full width

    INavigationController& _navigationController;
    IRoadsSystemService& _roads;
    CarSight& _sight;
    std::optional<float> _roadHeight;                    // none: there are no streets
    std::unique_ptr<CarAIWaypointsPath> _waypointsPath;  // made for the first chase, then reused
    bool _pursuitUnitIsVisible = false;
    bool _isOnRoad = true;
    bool _isOffRoad = false;     // the direct way to the unit leads across a pavement
    Vector3 _goal{0};            // its destination
    Vector3 _targetPosition{0};  // the point it is steering for now
    bool _isInPark = false;      // the unit
    float _distanceOnPath = 0;   // m
    float _distanceToUnit = 0;   // m
    bool _hasReachedUnit = false;
    Passing::Passage _passage;  // past things in the way
    float _detourAngle = 0;     // degrees off its direction, past the thing it was stuck at …
    float _detourEnd = 0;       // … until this game time
};

}  // namespace game
