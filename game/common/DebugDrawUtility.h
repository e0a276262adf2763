#pragma once
#include "engine/base/Color.h"
#include "engine/base/Quaternion.h"

namespace game {
using namespace engine;

struct Surface;

/// Shapes that visualise what the game is thinking; they show while debug drawing is on.
struct GizmosUtility {
    static void DrawCircle(Vector3 center, float radius, int segments, Color color = {});
    static void DrawCylinder(Vector3 position, float radius, float height, Color color, int circleSegments, int ribs);
    static void DrawCylinderConnection(Vector3 node1, Vector3 node2, float radius, float height, Color color);
    static void DrawSurface(const Surface& surface, Color color);
};

struct DebugDrawUtility {
    static void DrawEllipse(Vector3 position, Quaternion lookRotation, float radiusX, float radiusY, Color color,
                            float duration, int segments);
};

}  // namespace game
