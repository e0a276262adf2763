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

bool PictureUtility::IsInPicture(Vector3 place) {
    constexpr float Margin = 0.08f;  // of the picture
    const Camera* camera = Camera::Main();
    if (camera == nullptr) return false;
    const Vector3 seen = camera->WorldToView(place);
    if (seen.z <= 0 || std::abs(seen.x - 0.5f) > 0.5f + Margin || std::abs(seen.y - 0.5f) > 0.5f + Margin) return false;
    const Vector3 eye = camera->GetTransform().Position(), way = place - eye;
    RayHit wall;
    return Physics::Raycast(eye, way, Length(way), MaskOf(Layer::Environment), {&wall, 1}, Triggers::Ignore) == 0;
}

bool PictureUtility::IsPersonInPicture(Vector3 feet) {
    constexpr std::array Beside{0.0f, -0.6f, 0.6f, -0.3f, 0.3f};  // m: nobody is hidden by a post that he walks past
    constexpr float Height = 1.2f;                                // m
    constexpr float TooSmall = 80;                                // m away
    const Camera* camera = Camera::Main();
    if (camera == nullptr || Distance(camera->GetTransform().Position(), feet) > TooSmall) return false;
    return std::ranges::any_of(Beside, [&](float beside) {
        return IsInPicture(feet + Vector3{0, Height, 0} + camera->GetTransform().Right() * beside);
    });
}

}  // namespace game
