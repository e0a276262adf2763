/*
 * Offers the player's target search as two independent calls whose results stay readable
 * afterwards. GetAimTarget refreshes the target in the crosshair and its flag, GetClosestTarget
 * refreshes the list of visible targets, and the plain getters only report what the last such call
 * left. Before the first call they give nullptr, false and an empty list.
 */
#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/physics/Physics.h"
#include "game/units/shooting/aim/IAimTarget.h"
#include "game/units/skills/search/MeshScanVolumeConfig.h"

namespace engine {
class Camera;
class Mesh;
}  // namespace engine

namespace game {

class IUnit;

/// Finds targets for the player, from the camera's position.
class IWeaponTargetsScanner {
public:
    virtual ~IWeaponTargetsScanner() = default;
    // A plain pointer that isn't renewed until the next GetAimTarget, so the target may have
    // become invalid since.
    virtual IAimTarget* TargetInCrosshair() const = 0;               // from the last GetAimTarget; nullptr: none
    virtual bool HasDamagableTarget() const = 0;                     // from the last GetAimTarget
    // The scanner returns a view of its own vector, which the next search rewrites, so it must not
    // be kept.
    virtual std::span<IAimTarget* const> CachedTargets() const = 0;  // everything visible to the last GetClosestTarget
    virtual IAimTarget* GetClosestTarget(std::span<IUnit* const> units, std::span<IAimTarget* const> aimTargets) = 0;
    /// The point that shots should go to.
    virtual Vector3 GetAimTarget(float aimDistance, std::uint32_t castLayer, std::uint32_t hitLayers) = 0;
};

class WeaponTargetsScanner final : public IWeaponTargetsScanner {
public:
    WeaponTargetsScanner(Transform* unitTransform, Camera* camera, const MeshScanVolumeConfig& config)
        : _unitTransform(unitTransform), _camera(camera), _config(config) {}
    IAimTarget* TargetInCrosshair() const override { return _targetInCrosshair; }
    bool HasDamagableTarget() const override { return _hasDamagableTarget; }
    std::span<IAimTarget* const> CachedTargets() const override { return _cachedTargets; }
    IAimTarget* GetClosestTarget(std::span<IUnit* const> units, std::span<IAimTarget* const> aimTargets) override;
    Vector3 GetAimTarget(float aimDistance, std::uint32_t castLayer, std::uint32_t hitLayers) override;

    static bool IsInsideCone(Vector3 forward, Vector3 origin, Vector3 point, const MeshScanVolumeConfig& config);

private:
    bool TryRaycast(Vector3 origin, Vector3 direction, float maxDistance, std::uint32_t layerMask, RayHit& hit) const;
    bool IsHidden(const IAimTarget& target) const;
    std::shared_ptr<Mesh> ShowVolume() const;  // where the player is looking

    Ref<Transform> _unitTransform;
    Ref<Camera> _camera;
    // A copy: later changes to the settings passed in don't reach the scanner.
    MeshScanVolumeConfig _config;
    // The second list is only used during a search, and is a member so that its memory is reused.
    std::vector<IAimTarget*> _cachedTargets, _validTargets;
    IAimTarget* _targetInCrosshair = nullptr;
    bool _hasDamagableTarget = false;
};

}  // namespace game
