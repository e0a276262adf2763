#include "game/units/body/SimpleBlobShadow.h"

#include "engine/base/Geometry.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(SimpleBlobShadow, FollowBone, BlobShadowSize, DistanceScale, offset, GroundLayerMask, rayDist)

Renderer* SimpleBlobShadow::Shadow() const {
    if (!_shadow) _shadow = Object().Get<Renderer>();
    return _shadow.Get();
}

void SimpleBlobShadow::OnLateUpdate() {
    if (_isSimplified || !_isVisible || !FollowBone || _ray.IsScheduled() || IsGroundKnown()) return;
    _askedFrom = FollowBone->Position();
    _ray.AddRay(FollowBone->Position() + Vector3{0, 1, 0}, {0, -1, 0}, rayDist, GroundLayerMask);
    _ray.Schedule();
}

void SimpleBlobShadow::OnUpdate() {
    if (_isSimplified || !FollowBone) return;
    const Vector3 bone = FollowBone->Position();
    Transform& own = GetTransform();
    if (!_ray.IsFinished()) {
        if (IsGroundKnown()) own.SetPosition({bone.x, _hit.y + offset, bone.z});
        return;
    }
    const RayHit hit = _ray.Complete()[0];
    const bool isFirst = !_hasGround;
    _hasGround = hit.Hit != nullptr;
    if (!_hasGround) return own.SetPosition(bone);
    if (Shadow() != nullptr) Shadow()->SetEnabled(_isVisible);
    if (isFirst || SquaredLength(own.Position() - bone) > SquaredLength(hit.Point - bone)) _hit = hit.Point;
    own.SetPosition({bone.x, _hit.y + offset, bone.z});
}

/// Within a few centimetres the ground's height hardly changes, so crowds need only a few rays.
bool SimpleBlobShadow::IsGroundKnown() const {
    constexpr float Near = 0.2f;  // m
    return _hasGround && SquaredLength(FollowBone->Position() - _askedFrom) < Near * Near;
}

void SimpleBlobShadow::ChangeVisibility(bool isVisible) {
    _isVisible = isVisible;
    if (Shadow() != nullptr) Shadow()->SetEnabled(isVisible && !_isSimplified);
}
void SimpleBlobShadow::SetSimplificationLevel(int level) {
    _isSimplified = level != 0;
    ChangeVisibility(_isVisible);
}
void SimpleBlobShadow::SetScale(float floorDistance) {
    GetTransform().SetLocalScale(Vector3{BlobShadowSize + floorDistance / DistanceScale});
}

}  // namespace game
