#include "game/ui/widgets/CurveData.h"

#include "engine/base/Math.h"

namespace game {

float CurveData::GetValue(float time) const {
    return curve.Evaluate(loopCurve && loopLength > 0 && time > loopLength ? Repeat(time, loopLength) : time);
}

DESCRIBE(CurveData, curve, loopCurve, loopLength)
DESCRIBE(CurvesData, curves)

}  // namespace game
