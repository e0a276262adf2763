#pragma once
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Gradient.h"
#include "engine/effects/EffectRenderer.h"

namespace engine {

/// Leaves a fading band behind it: tyre marks, tracers, wing tips. Its parent may change while it draws.
class TrailRenderer : public EffectRenderer {
public:
    float Lifetime = 1;              // s, of each point
    float Width = 0.2f;              // m
    AnimationCurve WidthOverLength;  // times the width, from the newest end to the oldest; none: even
    Gradient ColorOverLength;
    float PointDistance = 0.1f;  // m
    bool IsFlat = false;         // lies on the ground; otherwise it faces the camera
    bool IsEmitting = true;

    void Clear();
    std::size_t PointCount() const { return _points.size(); }
    void Draw(EffectBatch& batch) const override;

protected:
    void OnEnabled() override;
    void Step() override;
    Bounds MeasureBounds() const override;

private:
    struct Point {
        Vector3 Place{0};
        float Born = 0;
    };
    std::vector<Point> _points;  // oldest first; the last one moves with the object

    DESCRIBED(TrailRenderer)
};

}  // namespace engine
