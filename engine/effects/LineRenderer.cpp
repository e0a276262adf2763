#include "engine/effects/LineRenderer.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/effects/Ribbon.h"
#include "engine/scene/Transform.h"

namespace engine {

DESCRIBE(LineRenderer, Paint, Width, WidthOverLength, ColorOverLength, IsInWorld, IsClosed, IsFlat, _points)

void LineRenderer::SetPoints(std::span<const Vector3> points) {
    _points.assign(points.begin(), points.end());
    Remeasure();
}
void LineRenderer::SetPointCount(std::size_t count) {
    _points.resize(count, Vector3{0});
    Remeasure();
}
void LineRenderer::SetPoint(std::size_t index, Vector3 point) {
    _points.at(index) = point;
    Remeasure();
}

std::vector<Vector3> LineRenderer::WorldPoints() const {
    std::vector<Vector3> points = _points;
    if (IsClosed && points.size() > 2) points.push_back(points.front());
    if (!IsInWorld) {
        for (Vector3& point : points) point = GetTransform().ToWorld(point);
    }
    return points;
}

Bounds LineRenderer::MeasureBounds() const {
    const std::vector<Vector3> points = WorldPoints();
    Bounds bounds;
    bounds.Min = bounds.Max = points.empty() ? GetTransform().Position() : points[0];
    for (Vector3 point : points) {
        bounds.Min = glm::min(bounds.Min, point);
        bounds.Max = glm::max(bounds.Max, point);
    }
    return {bounds.Min - Width, bounds.Max + Width};
}

void LineRenderer::Draw(EffectBatch& batch) const {
    Ribbon ribbon{WorldPoints(), Width, &WidthOverLength, &ColorOverLength, IsFlat};
    ribbon.Draw(batch, Paint);
}

}  // namespace engine
