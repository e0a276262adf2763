#include "game/camera/PictureUtility.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace game {

namespace {

/// The view can be from a point beside the camera, in m.
bool IsSeen(const Camera& camera, Vector3 place, Vector3 beside) {
    constexpr float Margin = 0.08f;  // of the picture
    const Vector3 seen = camera.WorldToView(place);
    if (seen.z <= 0 || std::abs(seen.x - 0.5f) > 0.5f + Margin || std::abs(seen.y - 0.5f) > 0.5f + Margin) return false;
    const Vector3 eye = camera.GetTransform().Position() + beside, way = place - eye;
    RayHit wall;
    return Physics::Raycast(eye, way, Length(way), MaskOf(Layer::Environment), {&wall, 1}, Triggers::Ignore) == 0;
}

}  // namespace

bool PictureUtility::IsInPicture(Vector3 place) {
    const Camera* camera = Camera::Main();
    return camera != nullptr && IsSeen(*camera, place, Vector3{0});
}

bool PictureUtility::IsPersonInPicture(Vector3 feet) {
    // m: somebody walking past a post doesn't count as hidden, nor does he when the camera passes one.
    constexpr std::array Beside{0.0f, -0.6f, 0.6f, -0.3f, 0.3f};
    constexpr float Height = 1.2f;  // m
    constexpr float TooSmall = 80;  // m away
    const Camera* camera = Camera::Main();
    if (camera == nullptr || Distance(camera->GetTransform().Position(), feet) > TooSmall) return false;
    return std::ranges::any_of(Beside, [&](float metres) {
        const Vector3 beside = camera->GetTransform().Right() * metres;
        return IsSeen(*camera, feet + Vector3{0, Height, 0} + beside, beside);
    });
}

}  // namespace game
