#pragma once
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "game/city/traffic/driving/ObstacleDetectors.h"
#include "game/city/traffic/driving/SignalType.h"
#include "game/city/traffic/driving/SpeedLimit.h"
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

/// A detour round something that blocks its path for good: the player, or an abandoned car.
struct Detour {
    float Aside = 0;            // m to the right; 0: it stays on its path
    float From = 0, Until = 0;  // m along the path
    float Room = 0;             // m in front of its nose, when found
};

/// Everything a computer-driven car knows and wants. Used by its states, by missions and by the police.
struct CarState {
    Ref<Transform> RaycastAnchor;  // where its probes start
    Ref<Transform> Body;
    Ref<IUnit> SentAfter;             // whom the police or an event sent it after, until its driver sees him himself
    Ref<IUnit> SeenEnemy;             // whom its driver is after
    float AggressivenessPursuit = 0;  // 0 to 1
    ICarVehicle* CurrentCar = nullptr;
    SignalType CurrentSignal = SignalType::None;
    SignalType NextSignal = SignalType::None;  // at the next crossing
    float StopBeginningTime = 0;               // game time
    float ForceMoveCompleteTime = 0;           // game time; until then it drives on, whatever is in the way
    SpeedLimit CachedMaxVelocity;              // because of something in its way
    const IWayAhead* Way = nullptr;            // its path; nullptr: unknown
    float FreeWay = 1000;                      // m it can drive before it has to stop
    const char* HeldBy = "";                   // why it brakes or stands still; "": it does neither
    float PassesFor = 0;                       // m of its path through the oncoming lane, past something
    bool WaitsForLight = false;                // or behind a car that does
    float AskedForRoomTime = -1;               // game time when a car that wants to back out last found it in its way
    float StandsSince = 0;                     // game time since when it has stood still, not counting red lights
    float FleesUntil = 0;                      // game time; its driver heard shots, and only wants to get away
    game::Detour Detour;                       // the current one
    Vector3 InitialPosition{0};
    RoadContext CurrentRoad;
    const LaneConnection* NextLaneConnection = nullptr;
    int CurrentChangeLane = 0;
    float NextChangeLaneTime = 0;
    bool ChangeLaneRequested = false;
    bool ReachOutputRoadPoint = false;
    bool IsRecklessDriver = false;
    bool IsDrunkDriver = false;
    int MaxHealth = 0;
    ObstacleDetectors leftLaneDetectors;
    ObstacleDetectors rightLaneDetectors;
    int SimplificationLevel = 0;  // 0: full detail, to 4
    bool IsTurnFinished = false;
    bool HasTargetPoint = false;  // it should drive there …
    Vector3 TargetPoint{0};       // … regardless of the traffic
    // These are set, but nothing reads them yet.
    game::PreferredLane PreferredLane = game::PreferredLane::Left;
    bool Parking = false, MoveToOutput = false, ForceTurn = false;
    float Steer = 0;

    Vector3 Position() const;
    float Velocity() const;   // m/s
    float StandsFor() const;  // s, not counting red lights
    bool HasCurrentRoad() const { return CurrentRoad.Road != nullptr; }
    bool IsRoadSide() const { return CurrentRoad.IsRoadSide(); }
    Vector3 CurrentRoadOutput() const { return CurrentRoad.GetOutPosition(); }
    /// The unit it is chasing; nullptr: it follows the traffic.
    IUnit* PursuedUnit() const { return SeenEnemy != nullptr ? SeenEnemy.Get() : SentAfter.Get(); }
    bool HasPursuedUnit() const { return PursuedUnit() != nullptr; }
    bool IsFleeing() const;
    bool IsCrashed() const { return _isCrashed || _health.Value() < 1; }
    void SetIsCrashed(bool isCrashed) { _isCrashed = isCrashed; }
    bool IsStolen() const;  // driven by the player
    ReactiveProperty<int>& Health() { return _health; }
    void SetMaxHealth(int maxHealth) { MaxHealth = maxHealth; }
    void ResetHealth() { _health.SetValue(MaxHealth); }
    void Reset();  // call this before reusing it

private:
    ReactiveProperty<int> _health;
    bool _isCrashed = false;
};

}  // namespace game
