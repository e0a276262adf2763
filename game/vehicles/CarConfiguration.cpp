#include "game/vehicles/CarConfiguration.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(CarConfiguration, type, prefab, isPolice, steerCurve, speedForMaxPrediction, minMaxMovePrediction, health,
         explosionEffect, minimalStopDuration, minimalDistanceToStop, maxSpeed, turnMaxSpeed, waitTimeForReverse,
         reverseTime, reverseDistance, raycastDistance, carLayers, obstaclesLayers, minimalAngleForTurnSignal,
         distanceToBreakSpeedOnTurn, forceLeaveObstacleDelay, durationObstacleLeave, rayToTurnPredictionAngle,
         raySphereRadius, enemyDetectorRadius, raycastInterval, raycastIntervalSimplifyLevelSmall,
         changeLaneMinimalDelay, changeLaneMinimalDistanceToCrossroad, changeLaneFinalPointDistance,
         laneDetectorsAmount, laneDetectorsLength, pursuedVisibleDistance, minMaxPursuedSpeed,
         distanceForMaxPursuedSpeed, obstaclesForPursuedLayers)

float CarConfiguration::GetRaycastDistance(float speed) const {
    float share = maxSpeed > 0 ? std::clamp(speed / maxSpeed, 0.0f, 1.0f) : 1.0f;
    return raycastDistance.x + (raycastDistance.y - raycastDistance.x) * share;
}

}  // namespace game
