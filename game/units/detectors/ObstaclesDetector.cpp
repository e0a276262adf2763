#include "game/units/detectors/ObstaclesDetector.h"

#include <array>

#include "engine/base/Geometry.h"
#include "engine/physics/Physics.h"
#include "engine/render/DebugDraw.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/UnitAnimatorUtility.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/detectors/IUnitDetectorArea.h"

namespace game {

DESCRIBE(ObstaclesDetectorSettings, wallsLayer, wallMinimalHeight, wallRayLength, handsOnWallAttachOffset,
         footsOnWallAttachOffset, detectEgdeDistance)
DESCRIBE_DERIVED(ObstaclesDetector, UnitComponent, showDebug, settings)

namespace {

constexpr Color Green{0, 1, 0}, Blue{0, 0, 1}, Red{1, 0, 0}, Magenta{1, 0, 1}, Yellow{1, 0.92156863f, 0.015686275f};
constexpr float ReachBelow = 6.5f;  // in radii: how far down it looks for edges and surfaces

}  // namespace

void ObstaclesDetector::OnEnabled() {
    _collisions = Unit()->Body()->CollisionEnterInvoked().Subscribe({this, &ObstaclesDetector::OnCollision});
}

void ObstaclesDetector::OnDisabled() { _collisions.End(); }

void ObstaclesDetector::OnCollision(SceneObject* other) {
    if (auto* area = other->Get<IUnitDetectorArea>()) area->UnitEntered(Unit());
}

bool ObstaclesDetector::HasRayHit(Vector3 origin, Vector3 direction, float rayLength, std::uint32_t layerMask) {
    RayHit hit;
    return HasRayHit(origin, direction, rayLength, layerMask, hit);
}

bool ObstaclesDetector::HasRayHit(Vector3 origin, Vector3 direction, float rayLength, std::uint32_t layerMask,
                                  RayHit& hit) {
    return Physics::Raycast(origin, direction, rayLength, layerMask, {&hit, 1}) > 0;
}

bool ObstaclesDetector::HasRayHit(Vector3 origin, Vector3 direction, float rayLength, RayHit& hit) {
    return HasRayHit(origin, direction, rayLength, settings.wallsLayer, hit);
}

bool ObstaclesDetector::HasSphereHit(Vector3 origin, Vector3 direction, float radius, float rayLength,
                                     std::uint32_t layerMask) {
    RayHit hit;
    return HasSphereHit(origin, direction, radius, rayLength, layerMask, hit);
}

bool ObstaclesDetector::HasSphereHit(Vector3 origin, Vector3 direction, float radius, float rayLength,
                                     std::uint32_t layerMask, RayHit& hit) {
    return Physics::SphereCast(origin, radius, direction, rayLength, layerMask, {&hit, 1}) > 0;
}

bool ObstaclesDetector::Probe(Vector3 origin, Vector3 direction, float length, Color color, RayHit& hit) {
    direction = Normalized(direction);
    if (showDebug) DebugDraw::Line(origin, origin + direction * length, color);
    return HasRayHit(origin, direction, length, hit);
}

bool ObstaclesDetector::HasWallForward(float distance, float minimalHeight, RayHit& wallHit) {
    IUnitBody* body = Unit()->Body();
    return Probe(body->Position() + Vector3(0, minimalHeight, 0), body->Forward(), distance, Green, wallHit);
}

bool ObstaclesDetector::TryGetWallEnd(const RayHit& wallStart, float maxWallThickness, RayHit& wallEnd) {
    return Probe(wallStart.Point - wallStart.Normal * maxWallThickness, wallStart.Normal, maxWallThickness, Blue,
                 wallEnd);
}

bool ObstaclesDetector::HasWallForward(RayHit& wallHit) {
    return HasWallOnDirection(wallHit, Unit()->Body()->Forward());
}

bool ObstaclesDetector::HasWallOnDirection(RayHit& wallHit, Vector3 direction) {
    return HasWallOnDirection(wallHit, direction, {0, settings.wallMinimalHeight, 0});
}

bool ObstaclesDetector::HasWallOnDirection(RayHit& wallHit, Vector3 direction, Vector3 offset) {
    IUnitBody* body = Unit()->Body();
    return Probe(body->Position() + offset, direction, body->Radius() * settings.wallRayLength, Green, wallHit);
}

bool ObstaclesDetector::HasSurface(RayHit& surfaceHit, Vector3 offset, Vector3 directionToSurface, float rayLength) {
    return Probe(Unit()->Body()->Position() + offset, directionToSurface, rayLength, Blue, surfaceHit);
}

bool ObstaclesDetector::IsSurfaceOnWallDetected(RayHit& surfaceHit, Vector3 moveDirection, Vector3 normalToSurface,
                                                Vector3 rayStartOffset) {
    IUnitBody* body = Unit()->Body();
    Vector3 start = body->Position() + moveDirection * settings.detectEgdeDistance + rayStartOffset;
    return Probe(start, normalToSurface, ReachBelow * body->Radius(), Yellow, surfaceHit);
}

bool ObstaclesDetector::HasWallUnderBody(RayHit& wallHit, float forwardOffset) {
    IUnitBody* body = Unit()->Body();
    return Probe(body->ColliderCenter() + body->Forward() * forwardOffset, -body->Transform()->Up(), 6 * body->Radius(),
                 Red, wallHit);
}

bool ObstaclesDetector::HasWallForwardClimbing(RayHit& roofHit) {
    IUnitBody* body = Unit()->Body();
    return Probe(body->ColliderCenter(), body->Forward(), body->Radius() * (settings.detectEgdeDistance + 1), Magenta,
                 roofHit);
}

bool ObstaclesDetector::HasEdgeForwardWhileClimbing(RayHit& hit) {
    return HasEdgeForwardWhileClimbing(hit, settings.detectEgdeDistance);
}

bool ObstaclesDetector::HasEdgeForwardWhileClimbing(RayHit& hit, float edgeDistance) {
    IUnitBody* body = Unit()->Body();
    Vector3 up = body->Transform()->Up();
    return Probe(body->Position() + up * (2 * body->Radius()) + body->Forward() * edgeDistance, -up,
                 ReachBelow * body->Radius(), Blue, hit);
}

bool ObstaclesDetector::HasSurfaceUnderEdge(RayHit& hit, Vector3 currentWall) {
    return HasSurfaceUnderEdge(hit, currentWall, settings.detectEgdeDistance);
}

bool ObstaclesDetector::HasSurfaceUnderEdge(RayHit& hit, Vector3 currentWall, float edgeDistance) {
    IUnitBody* body = Unit()->Body();
    Vector3 up = body->Transform()->Up();
    return Probe(currentWall + up * edgeDistance + body->Forward() * (2 * body->Radius()), -up,
                 body->Radius() + edgeDistance, Yellow, hit);
}

bool ObstaclesDetector::HasCeiling(Vector3 bodyCenter, float height) {
    return HasRayHit(bodyCenter, {0, 1, 0}, height, settings.wallsLayer);
}

Vector3 ObstaclesDetector::ClimbBonePosition(LimbGoal ikGoal) {
    IUnitBody* body = Unit()->Body();
    Vector3 up = body->Transform()->Up();
    Transform* bone = Unit()->Animator()->GetBone(UnitAnimatorUtility::GetBone(ikGoal));
    Vector3 origin = bone->Position() + up * (2 * body->Radius());
    RayHit hit;
    if (!Probe(origin, -up, body->Radius() * (settings.wallRayLength + 6), Blue, hit)) return origin;
    if (showDebug) DebugDraw::Line(hit.Point, hit.Point + hit.Normal, Red);
    bool isFoot = ikGoal == LimbGoal::LeftFoot || ikGoal == LimbGoal::RightFoot;
    return hit.Point + up * (isFoot ? settings.footsOnWallAttachOffset : settings.handsOnWallAttachOffset);
}

}  // namespace game
