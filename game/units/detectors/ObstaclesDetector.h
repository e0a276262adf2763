#pragma once
#include "engine/animation/HumanBone.h"
#include "engine/base/Color.h"
#include "engine/base/Subscription.h"
#include "game/units/UnitComponent.h"
#include "game/units/detectors/IObstaclesDetector.h"

namespace game {

struct ObstaclesDetectorSettings {
    std::uint32_t wallsLayer = 0;       // the layers that probes hit
    float wallMinimalHeight = 0;        // metres above the feet
    float wallRayLength = 0;            // in body radii
    float handsOnWallAttachOffset = 0;  // m, up
    float footsOnWallAttachOffset = 0;  // m, up
    float detectEgdeDistance = 0;       // metres ahead

    DESCRIBED(ObstaclesDetectorSettings)
};

/// Casts rays around a body to find walls, edges, ledges, and places for hands and feet.
class ObstaclesDetector : public UnitComponent, public IObstaclesDetector {
public:
    bool HasRayHit(Vector3 origin, Vector3 direction, float rayLength, std::uint32_t layerMask) override;
    bool HasRayHit(Vector3 origin, Vector3 direction, float rayLength, std::uint32_t layerMask, RayHit& hit) override;
    bool HasRayHit(Vector3 origin, Vector3 direction, float rayLength, RayHit& hit) override;
    bool HasSphereHit(Vector3 origin, Vector3 direction, float radius, float rayLength, std::uint32_t layerMask);
    bool HasSphereHit(Vector3 origin, Vector3 direction, float radius, float rayLength, std::uint32_t layerMask,
                      RayHit& hit);
    bool HasWallForward(float distance, float minimalHeight, RayHit& wallHit) override;
    /// Finds the far side of a wall, unless it is thicker than that.
    bool TryGetWallEnd(const RayHit& wallStart, float maxWallThickness, RayHit& wallEnd) override;

    // For climbing.
    bool HasWallForward(RayHit& wallHit);
    bool HasWallOnDirection(RayHit& wallHit, Vector3 direction);
    bool HasWallOnDirection(RayHit& wallHit, Vector3 direction, Vector3 offset);
    bool HasSurface(RayHit& surfaceHit, Vector3 offset, Vector3 directionToSurface, float rayLength);
    bool IsSurfaceOnWallDetected(RayHit& surfaceHit, Vector3 moveDirection, Vector3 normalToSurface,
                                 Vector3 rayStartOffset);
    bool HasWallUnderBody(RayHit& wallHit, float forwardOffset);
    bool HasWallForwardClimbing(RayHit& roofHit);
    bool HasEdgeForwardWhileClimbing(RayHit& hit);
    bool HasEdgeForwardWhileClimbing(RayHit& hit, float edgeDistance);
    bool HasSurfaceUnderEdge(RayHit& hit, Vector3 currentWall);
    bool HasSurfaceUnderEdge(RayHit& hit, Vector3 currentWall, float edgeDistance);
    bool HasCeiling(Vector3 bodyCenter, float height);
    /// Where a hand or foot touches the wall; above its bone if there is nothing to touch.
    Vector3 ClimbBonePosition(LimbGoal ikGoal);

    bool showDebug = true;  // draws the rays while the option Lines is on
    ObstaclesDetectorSettings settings;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool Probe(Vector3 origin, Vector3 direction, float length, Color color, RayHit& hit);
    void OnCollision(SceneObject* other);

    Subscription _collisions;

    DESCRIBED(ObstaclesDetector)
};

}  // namespace game
