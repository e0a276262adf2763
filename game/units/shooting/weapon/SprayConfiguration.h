#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// How a weapon pushes the camera and spreads its shots while it gets hot. The curves run from 0 to 1.
struct SprayConfiguration {
    AnimationCurve xAxisSpray;  // over the heat as a share of the clip
    float xAxisMultiplier = 0;
    AnimationCurve yAxisSpray;
    float yAxisMultiplier = 0;
    int shootsToMaxHeat = 0;
    float maxSpreadRadius = 0;            // m, at a distance of one metre
    float coolSpeed = 0;                  // given back to the camera each second
    AnimationCurve heatToSpreadProgress;  // over the heat as a share of shootsToMaxHeat

    DESCRIBED(SprayConfiguration)
};

/// At which speeds the second hand grips the weapon while nobody aims.
struct IKLocomotionOptions {
    bool use = true;
    bool useOnIdle = true, useOnWalk = true, useOnRun = true, useOnSprint = true;

    DESCRIBED(IKLocomotionOptions)
};

}  // namespace game
