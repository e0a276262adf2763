#include "game/units/movement/RopeObject.h"

#include <array>

#include "engine/base/Geometry.h"
#include "engine/effects/LineRenderer.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(RopeObject, line)

void RopeObject::InitializeRope(Transform* targetPoint, Vector3 direction, float distance, float duration) {
    _targetTransform = targetPoint;
    _direction = direction;
    _distance = distance;
    GetTransform().SetPosition(targetPoint->Position());
    GetTransform().SetLocalRotation({1, 0, 0, 0});
    line->IsInWorld = false;
    line->SetPoints(std::array<Vector3, 2>{Vector3{0}, Vector3{0}});
    SetEndPointAsync(direction * distance, duration, false).Forget();
}

Task<> RopeObject::SetEndPointAsync(Vector3 endPoint, float duration, bool returnAfterEffect) {
    Vector3 start = line->Points().back();
    for (float elapsed = 0; elapsed < duration && Object().IsActiveInHierarchy();) {
        elapsed += Clock::Delta();
        line->SetPoint(1, Lerp(start, endPoint, elapsed / duration));
        co_await NextUpdate{};
    }
    line->SetPoint(1, endPoint);
    if (returnAfterEffect) co_await ReturnAsync();
}

void RopeObject::Activate() { Object().SetActive(true); }

void RopeObject::Deactivate() {
    _targetTransform = nullptr;
    Object().SetActive(false);
}

void RopeObject::OnUpdate() {
    if (_targetTransform != nullptr) GetTransform().SetPosition(_targetTransform->Position());
}

}  // namespace game
