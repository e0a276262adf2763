#include "engine/effects/TrailRenderer.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/effects/Ribbon.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Transform.h"

namespace engine {

DESCRIBE(TrailRenderer, Paint, Lifetime, Width, WidthOverLength, ColorOverLength, PointDistance, IsFlat, IsEmitting)

void TrailRenderer::OnEnabled() {
    EffectRenderer::OnEnabled();
    Clear();
}
void TrailRenderer::Clear() {
    _points.clear();
    Remeasure();
}

void TrailRenderer::Step() {
    const float now = Clock::Time();
    const Vector3 here = GetTransform().Position();
    if (IsEmitting) {
        if (_points.empty()) _points.push_back({here, now});
        if (_points.size() < 2) _points.push_back({here, now});
        // The newest point moves along until it is far enough from the previous one; then it stays and a new one takes
        // over.
        _points.back() = {here, now};
        if (glm::distance(_points[_points.size() - 2].Place, here) >= PointDistance) _points.push_back({here, now});
    }
    std::erase_if(_points, [&](const Point& point) { return now - point.Born > Lifetime; });
    Remeasure();
}

Bounds TrailRenderer::MeasureBounds() const {
    const Vector3 own = GetTransform().Position();
    Bounds bounds{own, own};
    for (const Point& point : _points) {
        bounds.Min = glm::min(bounds.Min, point.Place);
        bounds.Max = glm::max(bounds.Max, point.Place);
    }
    return {bounds.Min - Width, bounds.Max + Width};
}

void TrailRenderer::Draw(EffectBatch& batch) const {
    if (_points.size() < 2) return;
    Ribbon ribbon;
    ribbon.Width = Width;
    ribbon.WidthOverLength = &WidthOverLength;
    ribbon.ColorOverLength = &ColorOverLength;
    ribbon.IsFlat = IsFlat;
    for (std::size_t i = _points.size(); i-- > 0;) ribbon.Points.push_back(_points[i].Place);
    ribbon.Draw(batch, Paint);
}

}  // namespace engine
