#pragma once
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "game/city/traffic/driving/ObstacleDetectors.h"
#include "game/city/traffic/driving/SignalType.h"
#include "game/city/traffic/roads/RoadContext.h"
#include "game/vehicles/CarConfiguration.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class ICarVehicle;
class IUnit;
class IWayAhead;
struct LaneConnection;

/// What a car that drives by itself knows and wants. Its states read and write it, and missions and police, too.
struct CarState {
    Ref<Transform> RaycastAnchor;  // where its probes begin
    Ref<Transform> Body;
    Ref<IUnit> PursuedUnit;           // that it chases; none: it keeps to the traffic
    float AggressivenessPursuit = 0;  // 0 to 1
    ICarVehicle* CurrentCar = nullptr;
    SignalType CurrentSignal = SignalType::None;
    SignalType NextSignal = SignalType::None;  // at the next crossing
    game::PreferredLane PreferredLane = game::PreferredLane::Left;
    float StopBeginningTime = 0;      // game time
    float ForceMoveCompleteTime = 0;  // game time, until then it drives on, whatever stands there
    float CachedMaxVelocity = 0;      // of the car ahead; 0: none
    const IWayAhead* Way = nullptr;   // that it takes; nullptr: nobody can tell
    float FreeWay = 1000;             // m of it until it has to stop
    const char* HeldBy = "";          // what lets it drive no quicker; "": nothing
    float PassesFor = 0;              // m of it through the lane of those who come towards it, past something
    bool WaitsForLight = false;       // or stands behind one that does
    float NeedsRoomTime = -1;         // game time when it last had to back out, and somebody stood behind it
    /// Round somebody whom it still passes behind the end of its way: m to the right, and m from that end.
    struct {
        float Aside = 0, From = 0, Until = 0;
    } OpenDetour;
    Vector3 InitialPosition{0};
    RoadContext CurrentRoad;
    const LaneConnection* NextLaneConnection = nullptr;
    int CurrentChangeLane = 0;
    float NextChangeLaneTime = 0;
    bool ChangeLaneRequested = false;
    bool Parking = false;
    bool MoveToOutput = false;
    bool ReachOutputRoadPoint = false;
    bool ForceTurn = false;
    bool IsRecklessDriver = false;
    bool IsDrunkDriver = false;
    int MaxHealth = 0;
    ObstacleDetectors leftLaneDetectors;
    ObstacleDetectors rightLaneDetectors;
    int SimplificationLevel = 0;  // 0: full detail, to 4
    float Steer = 0;
    bool IsTurnFinished = false;
    bool HasTargetPoint = false;  // it shall drive there …
    Vector3 TargetPoint{0};       // … whatever the traffic does

    Vector3 Position() const;
    float Velocity() const;  // metres a second
    bool HasCurrentRoad() const { return CurrentRoad.Road != nullptr; }
    bool IsRoadSide() const { return CurrentRoad.IsRoadSide(); }
    Vector3 CurrentRoadOutput() const { return CurrentRoad.GetOutPosition(); }
    bool HasPursuedUnit() const { return PursuedUnit != nullptr; }
    bool IsCrashed() const { return _isCrashed || _health.Value() < 1; }
    void SetIsCrashed(bool isCrashed) { _isCrashed = isCrashed; }
    bool IsStolen() const;  // the player drives it
    ReactiveProperty<int>& Health() { return _health; }
    void SetMaxHealth(int maxHealth) { MaxHealth = maxHealth; }
    void ResetHealth() { _health.SetValue(MaxHealth); }
    void Reset();  // before it is used again

private:
    ReactiveProperty<int> _health;
    bool _isCrashed = false;
};

}  // namespace game
