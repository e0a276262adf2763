/*
 * Finds the main camera through one cached reference, which the transform and position lookups
 * share; the view test and the direction conversion keep no state and work on their arguments.
 */
#include "game/common/CameraUtility.h"

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

namespace game {

Camera* CameraUtility::Main() {
    static Ref<Camera> cached;
    if (!cached) cached = Camera::Main();
    return cached.Get();
}

Transform* CameraUtility::GetCachedCamera() {
    Camera* main = Main();
    return main == nullptr ? nullptr : &main->GetTransform();
}

Vector3 CameraUtility::GetCachedCameraPosition() {
    const Transform* camera = GetCachedCamera();
    return camera == nullptr ? Vector3{0} : camera->Position();
}

bool CameraUtility::InCameraView(const Camera& camera, Vector3 worldPosition) {
    Vector3 point = camera.WorldToScreen(worldPosition);
    return point.x >= 0 && point.x < static_cast<float>(Screen::Width()) && point.y >= 0 &&
           point.y < static_cast<float>(Screen::Height());
}

Vector2 CameraUtility::ConvertToCameraDirection(Vector2 direction, Vector2 cameraForward) {
    if (IsSamePlace(direction, Vector2{0})) return Vector2{0};
    // The angle is unsigned, so the stick's x decides the way to turn: (1, 0) gives 90, applied as
    // -90 about z, and a forward of (0, 1) becomes (1, 0).
    float angle = Angle(direction, Vector2{0, 1});
    Vector3 turned = AngleAxis(direction.x < 0 ? angle : -angle, {0, 0, 1}) * Vector3{cameraForward, 0};
    return {turned.x, turned.y};
}

}  // namespace game
