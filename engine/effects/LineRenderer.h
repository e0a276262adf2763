#pragma once
#include <span>
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Gradient.h"
#include "engine/effects/EffectRenderer.h"

namespace engine {

/// A line through points: ropes, links, paths on the ground.
class LineRenderer : public EffectRenderer {
public:
    float Width = 0.1f;              // m
    AnimationCurve WidthOverLength;  // times the width, from start to end; none: even
    Gradient ColorOverLength;
    bool IsInWorld = true;  // the points' space; otherwise the object's own
    bool IsClosed = false;  // back to its first point
    bool IsFlat = false;    // lies on the ground; otherwise it faces the camera

    std::span<const Vector3> Points() const { return _points; }
    void SetPoints(std::span<const Vector3> points);
    void SetPointCount(std::size_t count);
    void SetPoint(std::size_t index, Vector3 point);  // throws for an index beyond the count

    void Draw(EffectBatch& batch) const override;

protected:
    Bounds MeasureBounds() const override;

private:
    std::vector<Vector3> WorldPoints() const;
    std::vector<Vector3> _points;

    DESCRIBED(LineRenderer)
};

}  // namespace engine
