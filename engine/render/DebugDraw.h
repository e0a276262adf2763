#pragma once
#include <span>

#include "engine/base/Bounds.h"
#include "engine/base/Color.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace engine {

class Mesh;

/// Lines over the cameras' picture that show what the game is doing. Each stays for some seconds of real time, 0: for
/// one frame. Without a picture they cost nothing.
struct DebugDraw {
    static bool IsOn();
    static void SetOn(bool on);  // initially off: lines are ignored
    static void Line(Vector3 from, Vector3 to, Color color = {}, float seconds = 0);
    static void Ray(Vector3 from, Vector3 way, Color color = {}, float seconds = 0) {
        Line(from, from + way, color, seconds);
    }
    static void Box(Vector3 middle, Vector3 halfSize, Quaternion rotation, Color color = {}, float seconds = 0);
    static void Box(const Bounds& bounds, Color color = {}, float seconds = 0);
    static void Sphere(Vector3 middle, float radius, Color color = {}, float seconds = 0);
    static void Disc(Vector3 middle, float radius, Vector3 normal, Color color = {}, float seconds = 0);
    static void Wire(const Mesh& mesh, Vector3 place, Quaternion rotation, Vector3 scale, Color color = {},
                     float seconds = 0);
    static std::size_t LineCount();
};

}  // namespace engine
