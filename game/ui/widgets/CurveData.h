#pragma once
#include <vector>

#include "engine/base/AnimationCurve.h"

namespace game {
using namespace engine;

/// A curve shared by several objects.
struct CurveData {
    AnimationCurve curve;
    bool loopCurve = false;
    float loopLength = 0;  // s
    float GetValue(float time) const;
    float GetDltValue(float share) const { return GetValue(loopLength * share); }
    DESCRIBED(CurveData)
};
struct CurvesData {
    std::vector<const CurveData*> curves;
    DESCRIBED(CurvesData)
};

}  // namespace game
