/*
 * Builds circles, cylinders, box sides and ellipses out of debug lines and rays. Circles and
 * cylinders take their points by turning an offset about the vertical axis, while the ellipse gets
 * its points from MathUtilities and turns them by the given rotation. No state is kept between
 * calls, and only the ellipse passes on a duration.
 */
#include "game/common/DebugDrawUtility.h"

#include "engine/base/Geometry.h"
#include "engine/render/DebugDraw.h"
#include "game/common/BoxColliderUtility.h"
#include "game/common/math/MathUtilities.h"

namespace game {
namespace {

constexpr Vector3 Up{0, 1, 0};

Vector3 OnCircle(int step, int steps, float radius) {
    // With 4 steps, step 1 is turned by 90 degrees and step 4 by 360, back onto the x axis.
    return AngleAxis(360.0f / static_cast<float>(steps) * static_cast<float>(step), Up) * Vector3{radius, 0, 0};
}

}  // namespace

void GizmosUtility::DrawCircle(Vector3 center, float radius, int segments, Color color) {
    // The last segment ends one step past the full turn, which is the place of step 1, and so
    // closes the circle.
    for (int i = 1; i <= segments; ++i) {
        DebugDraw::Line(center + OnCircle(i, segments, radius), center + OnCircle(i + 1, segments, radius), color);
    }
}

void GizmosUtility::DrawCylinder(Vector3 position, float radius, float height, Color color, int circleSegments,
                                 int ribs) {
    DrawCircle(position, radius, circleSegments, color);
    DrawCircle(position + Up * height, radius, circleSegments, color);
    for (int i = 1; i <= ribs; ++i) DebugDraw::Ray(position + OnCircle(i, ribs, radius), Up * height, color);
}

void GizmosUtility::DrawCylinderConnection(Vector3 node1, Vector3 node2, float radius, float height, Color color) {
    // For nodes at the same height, a quarter turn of the direction between them gives an offset
    // square to the connection and as long as the radius.
    Vector3 side = AngleAxis(90, Up) * Normalized(node1 - node2) * radius;
    for (Vector3 shift : {side, -side, side + Up * height, -side + Up * height}) {
        DebugDraw::Line(node1 + shift, node2 + shift, color);
    }
}

void GizmosUtility::DrawSurface(const Surface& surface, Color color) {
    const Vector3 corners[] = {surface.LeftBottom, surface.RightBottom, surface.RightTop, surface.LeftTop};
    for (int i = 0; i < 4; ++i) {
        for (int j = i + 1; j < 4; ++j) DebugDraw::Line(corners[i], corners[j], color);  // edges and diagonals
    }
    DebugDraw::Ray(surface.Center, surface.Normal * 0.2f, color);
}

void DebugDrawUtility::DrawEllipse(Vector3 position, Quaternion lookRotation, float radiusX, float radiusY, Color color,
                                   float duration, int segments) {
    auto point = [&](int i) {
        float angle = static_cast<float>(i) * 360 / static_cast<float>(segments);
        return position + lookRotation * MathUtilities::GetEllipsePoint(radiusX, radiusY, angle);
    };
    for (int i = 0; i < segments; ++i) DebugDraw::Line(point(i), point(i + 1), color, duration);
}

}  // namespace game
