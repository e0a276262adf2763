#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct TornadoSettings {
    int MaxTornadoObjectCount = 20;   // held at the same time
    float TornadoForce = 200;         // m/s at which things are pulled into place and thrown
    float DistanceToStop = 10;        // m; when nearer to its target, it moves straight on, slowly
    bool IsImpactPlayer = false;      // on foot
    int TornadoDamagePerSecond = 60;  // to props, and to cars not driven by the player
    int UnitDamagePerSecond = 10;     // to everyone except the player
    int PlayerDamagePerSecond = 1;    // on foot
    int PlayerVehicleDamagePerSecond = 0;
    bool OverrideGrabDuration = false;   // lets the player go after a while, and then ignores him for a while
    Vector2 PlayerGrabDuration{0};       // s, minimum and maximum
    float PlayerGrabImmuneDuration = 0;  // s

    DESCRIBED(TornadoSettings)
};

struct TornadoMovementSettings {
    Vector2 SpeedRange() const { return speedRange; }
    void SetSpeedRange(Vector2 range) { speedRange = range; }

    Vector2 changeDirectionSpeedRange{5, 25};  // degrees per second, while wandering
    Vector2 speedRange{5, 25};                 // m/s
    float velocity = 2;                        // 1/s; how quickly it matches its target's speed
    float overtakingSpeed = 0;                 // m/s added while the target is far away

    DESCRIBED(TornadoMovementSettings)
};

/// A circle of places for things it holds.
struct TornadoOrbitSettings {
    float Radius = 0;            // m
    float Height = 0;            // m above the ground
    float Speed = 0;             // rad/s
    int PointsCont = 0;          // places
    float timeToNextCircle = 0;  // s until a thing moves on, if there is room
    float timeToDrop = 0;        // s until it is thrown

    DESCRIBED(TornadoOrbitSettings)
};

}  // namespace game
