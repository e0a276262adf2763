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

/// Round whoever stands on its way for good: the player, or a car that nobody drives on.
struct Detour {
    float Aside = 0;            // m to the right; 0: it keeps to its way
    float From = 0, Until = 0;  // m along the way
    float Room = 0;             // m before its nose, when it was found
};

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
    float CachedMaxVelocity = 0;      // because of whoever is in its way; 0: nobody is
    const IWayAhead* Way = nullptr;   // that it takes; nullptr: nobody can tell
    float FreeWay = 1000;             // m of it until it has to stop
    const char* InItsWay = "";        // who that is, or what
    const char* HeldBy = "";          // why it brakes, or stands; "": it does neither
    float PassesFor = 0;              // m of it through the lane of those who come towards it, past something
    bool WaitsForLight = false;       // or stands behind one that does
    float AskedForRoomTime = -1;      // game time when one that wants to back out last found it behind itself
    float StandsSince = 0;            // game time since when it stands, but for red lights
    game::Detour Detour;              // that it takes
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
    float Velocity() const;   // metres a second
    float StandsFor() const;  // s, but for red lights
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
