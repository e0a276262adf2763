#pragma once
#include "engine/base/Vector.h"

namespace engine {
class Camera;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

struct CameraUtility {
    static Camera* Main();                // nullptr until there is one
    static Transform* GetCachedCamera();  // the main camera's; nullptr until there is one
    static Vector3 GetCachedCameraPosition();
    /// Whether the place is within the screen's bounds, even if it is behind the camera.
    static bool InCameraView(const Camera& camera, Vector3 worldPosition);
    /// Turns the stick's direction to match the camera's view.
    static Vector2 ConvertToCameraDirection(Vector2 direction, Vector2 cameraForward);
};

}  // namespace game
