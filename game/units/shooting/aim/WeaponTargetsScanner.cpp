/*
 * Finds what the player aims at, starting from the camera. GetClosestTarget collects the valid
 * targets, keeps those inside a search volume and not behind the environment, and returns the one
 * with the highest priority. GetAimTarget casts along the view instead, remembers what is in the
 * crosshair and returns the point for the shots. Both rely on TryRaycast, which looks past the
 * shooter's own body. The developers' display replaces the computed cone with a mesh, so the
 * volume shown is also the one tested.
 */
#include "game/units/shooting/aim/WeaponTargetsScanner.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

#include "engine/base/Geometry.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/common/settings/DevelopmentSettings.h"
#include "game/common/settings/DevelopmentSettingsPresets.h"
#include "game/units/IUnit.h"
#include "game/units/shooting/aim/MeshScanSettings.h"
#include "game/units/skills/search/MeshScanVolume.h"
#include "game/units/skills/search/MeshScanVolumeUtility.h"

namespace game {
namespace {

// Priorities below this count as zero, which means that the target isn't wanted.
constexpr float Least = 0.00001f;
// Shared by all scanners, so there is one visualizer at a time.
Ref<MeshRenderer> s_visualizer;  // of the search volume

}  // namespace

// Asks for a single hit first, which is enough unless the shooter himself is nearest. Only then
// does it cast again for up to 16 hits and take the first that isn't part of him. The second cast
// is a thin ray even if the first was a sphere.
bool WeaponTargetsScanner::TryRaycast(Vector3 origin, Vector3 direction, float maxDistance, std::uint32_t layerMask,
                                      RayHit& hit) const {
    constexpr float Thickness = 0.1f;
    const bool isThin = DevelopmentSettings::HipShooting().isKorvexHipShooting;
    const int count =
        isThin ? Physics::Raycast(origin, direction, maxDistance, layerMask, {&hit, 1}, Triggers::Ignore)
               : Physics::SphereCast(origin, Thickness, direction, maxDistance, layerMask, {&hit, 1}, Triggers::Ignore);
    if (count == 0) return false;
    if (!hit.Hit->GetTransform().IsBelow(*_unitTransform)) return true;

    const SceneObject* own = &hit.Hit->Object();  // the shooter himself is in the way
    // Otherwise the caller would be left with the shooter's own collider when nothing else is
    // found.
    hit = {};
    std::array<RayHit, 16> hits;
    const int found = Physics::Raycast(origin, direction, maxDistance, layerMask, hits, Triggers::Ignore);
    for (int i = 0; i < found; ++i) {
        const RayHit& next = hits[static_cast<std::size_t>(i)];
        if (next.Distance >= _camera->Far || &next.Hit->Object() == own) continue;
        if (next.Hit->GetTransform().IsBelow(*_unitTransform)) continue;
        hit = next;
        return true;
    }
    return false;
}

Vector3 WeaponTargetsScanner::GetAimTarget(float aimDistance, std::uint32_t castLayer, std::uint32_t hitLayers) {
    const Transform& eye = _camera->GetTransform();
    const Vector3 forward = eye.Forward();
    // Starts as far ahead of the camera as the unit is away from it, so that things between the
    // two aren't hit. With the camera 3 m behind the unit, the ray begins 3 m along the view, and
    // aimDistance counts from there.
    const Vector3 origin = eye.Position() + forward * glm::distance(eye.Position(), _unitTransform->Position());
    RayHit hit;
    // The flag says only that something on castLayer was hit; the target is then looked up on the
    // object that was hit.
    _hasDamagableTarget = TryRaycast(origin, forward, aimDistance, castLayer, hit);
    _targetInCrosshair = _hasDamagableTarget ? hit.Hit->Object().Get<IAimTarget>() : nullptr;
    RayHit shot;
    // A separate cast, since shots may stop at other layers than the crosshair looks for. If it
    // meets nothing, the point at full distance still gives the shots a direction.
    return Physics::Raycast(origin, forward, aimDistance, hitLayers, {&shot, 1}, Triggers::Ignore) > 0
               ? shot.Point
               : origin + forward * aimDistance;
}

// The cone is round: only the x of each ellipse is used, as a radius. With distances 2 to 12 and
// radii 1 and 3, a point 7 m ahead is 5 m into the cone, its share is 0.5, and it must be less
// than 2 m off the axis. The forward vector must have length 1, or the distance along it would be
// wrong.
bool WeaponTargetsScanner::IsInsideCone(Vector3 forward, Vector3 origin, Vector3 point,
                                        const MeshScanVolumeConfig& config) {
    const float near = config.availableDistance.x, far = config.availableDistance.y;
    const Vector3 start = origin + forward * near;
    const float along = glm::dot(forward, point - start);
    if (along < 0 || along > far - near) return false;
    // A cone without length would divide by zero; it keeps the close radius.
    const float share = far > near ? along / (far - near) : 0;
    const float radius = config.closeEllipse.x + (config.farEllipse.x - config.closeEllipse.x) * share;
    return glm::distance(point, start + forward * along) < radius;
}

// Only the environment hides a target; cars and breakable things in between don't.
bool WeaponTargetsScanner::IsHidden(const IAimTarget& target) const {
    const Vector3 eye = _camera->GetTransform().Position(), way = target.AimPoint() - eye;
    RayHit hit;
    return TryRaycast(eye, Normalized(way), glm::length(way), MaskOf(Layer::Environment), hit);
}

std::shared_ptr<Mesh> WeaponTargetsScanner::ShowVolume() const {
    const Transform& eye = _camera->GetTransform();
    auto volume = std::make_shared<Mesh>(MeshScanVolumeExtensions::GetSearchVolumeMesh(_config));
    // Brings the mesh into world space, where the aim points are that it is tested against.
    MeshScanVolumeExtensions::RotateMeshVertex(*volume, LookRotation(eye.Forward(), eye.Up()), eye.Position());
    if (!s_visualizer) {
        s_visualizer = SceneObject::Create("WeaponTargetsScannerVisualizer")->Add<MeshRenderer>();
        s_visualizer->CastsShadow = false;
        s_visualizer->SetMaterial(0, _config.testMaterial);
    }
    s_visualizer->SetSharedMesh(volume);
    return volume;
}

IAimTarget* WeaponTargetsScanner::GetClosestTarget(std::span<IUnit* const> units,
                                                   std::span<IAimTarget* const> aimTargets) {
    // Clearing keeps the vector's memory for the next search.
    _validTargets.clear();
    for (const IUnit* unit : units) {
        IAimTarget* target = unit->AimTarget();
        // A unit may have no target, whereas the pointers in aimTargets must not be null.
        if (target != nullptr && target->IsValid()) _validTargets.push_back(target);
    }
    for (IAimTarget* target : aimTargets) {
        if (target->IsValid()) _validTargets.push_back(target);
    }
    const Transform& eye = _camera->GetTransform();
    const Vector3 forward = eye.Forward(), place = eye.Position();
    _cachedTargets.clear();
    const std::shared_ptr<Mesh> volume = MeshScanSettings::ShowMeshScanVolume() ? ShowVolume() : nullptr;
    if (volume == nullptr && s_visualizer) s_visualizer->Object().Destroy();
    for (IAimTarget* target : _validTargets) {
        const bool isInside = volume != nullptr ? MeshScanVolumeExtensions::IsPointInVolume(*volume, target->AimPoint())
                                                : IsInsideCone(forward, place, target->AimPoint(), _config);
        // The ray is cast only for targets inside the volume.
        if (isInside && !IsHidden(*target)) _cachedTargets.push_back(target);
    }

    const Vector3 tip = eye.ToWorld(MeshScanVolumeUtility::GetExtendedConeOrigin(_config));
    const float halfAngle = MeshScanVolumeUtility::GetGeneratrixAngle(_config);
    IAimTarget* best = nullptr;
    float bestPriority = std::numeric_limits<float>::lowest();
    for (IAimTarget* target : _cachedTargets) {
        const Vector3 point = target->AimPoint();
        // With a range of 2 to 12 m, a target 7 m away gets 0.5. The distance is taken in a
        // straight line, not along the axis, so a target at the far rim can get slightly more than
        // 1.
        const float distanceWeight = (glm::distance(point, place) - _config.availableDistance.x) /
                                     (_config.availableDistance.y - _config.availableDistance.x);
        // Rounding can push the product just past 1, for which acos gives no number.
        const float cosine = std::clamp(glm::dot(Normalized(point - tip), forward), -1.0f, 1.0f);
        const float angleWeight = halfAngle > 0 ? glm::degrees(std::acos(cosine)) / halfAngle : 0;
        const float priority = target->GetAimPriority(distanceWeight, angleWeight);
        // On a tie the earlier target stays, and as units were collected first, a unit wins over
        // another thing of equal priority.
        if (priority < Least || priority <= bestPriority) continue;
        bestPriority = priority;
        best = target;
    }
    return best;
}

}  // namespace game
