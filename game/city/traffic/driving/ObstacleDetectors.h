#pragma once
#include <vector>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// One of a car's probes, turned to the right by an angle.
struct ObstaclesDetectorState {
    float Angle = 0;   // degrees
    float Length = 0;  // m
    bool HasObstacle = false;
    bool IsActive = false;

    Vector3 GetDirection(Vector3 carForward) const;
    void Reset() { HasObstacle = IsActive = false; }
};
struct ObstacleDetectors {
    std::vector<ObstaclesDetectorState> Detectors;

    void Reset() {
        for (ObstaclesDetectorState& detector : Detectors) detector.Reset();
    }
    void SetActive(bool state) {
        for (ObstaclesDetectorState& detector : Detectors) detector.IsActive = state;
    }
};

}  // namespace game
