#pragma once
#include <cstdint>

#include "engine/camera/RigExtension.h"

namespace engine {

/// Keeps the picture on the target's side of walls: nearer at once, and back out slowly.
class WallAvoidance : public RigExtension {
public:
    std::uint32_t Mask;          // layers of what is a wall
    float Radius = 0.2f;         // m, kept free around the camera
    float WayOutSeconds = 0.3f;  // back to the full distance

    WallAvoidance();
    void OnShown(RigCamera& camera, RigState& state, float seconds) override;

protected:
    void OnEnabled() override { _share = 1; }

private:
    /// How much of the way from the target to the camera is free, 0..1.
    float FreeShare(Vector3 target, Vector3 place) const;

    float _share = 1;

    DESCRIBED(WallAvoidance)
};

}  // namespace engine
