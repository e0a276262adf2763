#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct TornadoSettings {
    int MaxTornadoObjectCount = 20;   // held at once
    float TornadoForce = 200;         // m/s, at which things are pulled to their place and thrown
    float DistanceToStop = 10;        // m; nearer to its target it goes straight on, slowly
    bool IsImpactPlayer = false;      // on foot
    int TornadoDamagePerSecond = 60;  // to props, and to cars that the player doesn't drive
    int UnitDamagePerSecond = 10;     // to others than the player
    int PlayerDamagePerSecond = 1;    // on foot
    int PlayerVehicleDamagePerSecond = 0;
    bool OverrideGrabDuration = false;   // the player is let go after a time, and then left alone for another
    Vector2 PlayerGrabDuration{0};       // s, between these
    float PlayerGrabImmuneDuration = 0;  // s

    DESCRIBED(TornadoSettings)
};

struct TornadoMovementSettings {
    Vector2 SpeedRange() const { return speedRange; }
    void SetSpeedRange(Vector2 range) { speedRange = range; }

    Vector2 changeDirectionSpeedRange{5, 25};  // degrees per second, while it wanders
    Vector2 speedRange{5, 25};                 // m/s
    float velocity = 2;                        // 1/s, how soon it is as fast as its target
    float overtakingSpeed = 0;                 // m/s on top, while the target is far

    DESCRIBED(TornadoMovementSettings)
};

/// A circle of places for held things.
struct TornadoOrbitSettings {
    float Radius = 0;            // m
    float Height = 0;            // m above the ground
    float Speed = 0;             // rad/s
    int PointsCont = 0;          // places
    float timeToNextCircle = 0;  // s, then a thing moves on, if there is room
    float timeToDrop = 0;        // s, then it is thrown

    DESCRIBED(TornadoOrbitSettings)
};

}  // namespace game
