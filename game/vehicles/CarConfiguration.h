#pragma once
#include <cstdint>
#include <string>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

enum class CarType { Base, Fast, Slow, Mission };
DESCRIBE_ENUM(CarType, Base, Fast, Slow, Mission)
enum class PreferredLane { Left, Right, Both };
DESCRIBE_ENUM(PreferredLane, Left, Right, Both)

/// A kind of self-driving car: an authored asset, identified by its address.
struct CarConfiguration {
    float GetRaycastDistance(float speed) const;  // of the obstacle probe
    bool IsPolice() const { return isPolice; }
    int Health() const { return health; }

    CarType type = CarType::Base;
    const SceneObject* prefab = nullptr;  // with its CarAIController
    bool isPolice = false;
    AnimationCurve steerCurve;            // sideways offset of the target, -1 to 1, to steering
    float speedForMaxPrediction = 5;      // m/s at which it looks farthest ahead
    Vector2 minMaxMovePrediction{5, 10};  // metres ahead along its lane
    int health = 0;                       // initial and maximum
    std::string explosionEffect = "bazookaHitEffect";
    float minimalStopDuration = 0;  // s
    float minimalDistanceToStop = 0;
    float maxSpeed = 0;
    float turnMaxSpeed = 0;        // at full steering
    float waitTimeForReverse = 0;  // seconds stuck before it reverses
    float reverseTime = 0;         // seconds, at most
    float reverseDistance = 0;     // metres, at most
    Vector2 raycastDistance{0};    // of the obstacle probe: at rest and at maxSpeed
    std::uint32_t carLayers = 0;
    std::uint32_t obstaclesLayers = 0;
    float minimalAngleForTurnSignal = 0;          // degrees
    float distanceToBreakSpeedOnTurn = 0;         // metres before a turn at which its signal starts
    float forceLeaveObstacleDelay = 0;            // seconds blocked in a turn before it drives on anyway
    float durationObstacleLeave = 0;              // seconds for which it then does so
    float rayToTurnPredictionAngle = 0;           // degrees that the probe turns at full steering
    float raySphereRadius = 0;                    // of the probes
    float enemyDetectorRadius = 6;                // m
    float raycastInterval = 0;                    // seconds between probes
    float raycastIntervalSimplifyLevelSmall = 0;  // the same for distant cars
    float changeLaneMinimalDelay = 0;             // s
    float changeLaneMinimalDistanceToCrossroad = 0;
    float changeLaneFinalPointDistance = 0;
    int laneDetectorsAmount = 0;  // on each side, at least 1
    float laneDetectorsLength = 0;
    float pursuedVisibleDistance = 0;
    Vector2 minMaxPursuedSpeed{0};
    float distanceForMaxPursuedSpeed = 0;
    std::uint32_t obstaclesForPursuedLayers = 0;  // what hides the unit it is chasing

    DESCRIBED(CarConfiguration)
};

}  // namespace game
