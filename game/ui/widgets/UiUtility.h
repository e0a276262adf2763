#pragma once
#include "engine/base/Vector.h"

namespace engine {
class Camera;
class Canvas;
class LayoutGroup;
class UiTransform;
}  // namespace engine

namespace game {
using namespace engine;

struct UiUtility {
    /// Where a place in the world appears, in pixels, for UiTransform::PlaceAt. z: 1 in front of the camera, -1 behind
    /// it.
    static Vector3 WorldToUISpace(const Canvas* parentCanvas, Vector3 worldPos, const Camera* cam);
    static void RefreshLayoutGroup(LayoutGroup& group);  // at once

    static Vector2 ScreenCenter();  // pixels
    static Vector2 GetCenterPosition(const UiTransform& rect);
};

}  // namespace game
