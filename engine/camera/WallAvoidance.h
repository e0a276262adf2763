#pragma once
#include <cstdint>
#include <span>

#include "engine/camera/RigExtension.h"

namespace engine {

class Collider;
struct RayHit;

/// Keeps the picture on the target's side of walls: nearer at once, and back out slowly.
class WallAvoidance : public RigExtension {
public:
    std::uint32_t Mask;          // layers of what is a wall
    float Radius = 0.2f;         // m, kept free around the camera
    float WayOutSeconds = 0.3f;  // back to the full distance
    float Slim = 1;              // m: trunks and posts up to this width are no walls, but get see-through
    /// m from the target. Rather than come nearer the camera enters a house, which is not drawn from within, or goes
    /// through a thin wall.
    float Least = 0;
    /// The nearer it has to come, the higher it goes, up to so many m, and looks down by so many degrees: a wide target
    /// would be half of the picture else.
    float Lift = 0, LookDown = 0;

    WallAvoidance();
    void OnShown(RigCamera& camera, RigState& state, float seconds) override;
    static bool IsSlim(const Collider& collider, float width = 1);
    /// Whether this place lies in a house that the target stands before, or right behind a thin wall at his back.
    static bool IsInHouse(Vector3 place, Vector3 target);

protected:
    void OnEnabled() override {
        _share = 1;
        _inwards = 0;
    }

private:
    /// To the nearest one; the whole length when there is none.
    float Nearest(std::span<const RayHit> hits, float length) const;
    /// How much of the way from the target to the camera is free, 0..1.
    float FreeShare(Vector3 target, Vector3 place) const;
    /// The house next door may reach farther forward: into which share of the way one can go without seeing its side.
    float ShareBesideNeighbour(Vector3 target, Vector3 place, float share) const;
    void LookOver(Vector3 place, RigState& state) const;
    /// Away from a wall beside the target, over his head and to his other shoulder if need be: what to add.
    Vector3 Inwards(Vector3 target, Vector3 place, const Quaternion& view, float seconds);

    float _share = 1;
    float _inwards = 0;  // m

    DESCRIBED(WallAvoidance)
};

}  // namespace engine
