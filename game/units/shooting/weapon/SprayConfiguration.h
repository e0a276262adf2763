#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// How a weapon pushes the camera and spreads its shots as it heats up. The curves run from 0 to 1.
struct SprayConfiguration {
    AnimationCurve xAxisSpray;  // by heat, as a share of the clip
    float xAxisMultiplier = 0;
    AnimationCurve yAxisSpray;
    float yAxisMultiplier = 0;
    int shootsToMaxHeat = 0;
    float maxSpreadRadius = 0;            // m, at a distance of 1 m
    float coolSpeed = 0;                  // how much the camera returns per second
    AnimationCurve heatToSpreadProgress;  // by heat, as a share of shootsToMaxHeat

    DESCRIBED(SprayConfiguration)
};

/// At which speeds the second hand grips the weapon when not aiming.
struct IKLocomotionOptions {
    bool use = true;
    bool useOnIdle = true, useOnWalk = true, useOnRun = true, useOnSprint = true;

    DESCRIBED(IKLocomotionOptions)
};

}  // namespace game
