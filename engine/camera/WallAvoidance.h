#pragma once
#include <cstdint>
#include <limits>
#include <span>

#include "engine/camera/RigExtension.h"

namespace engine {

class Collider;
struct RayHit;

/// Keeps the camera on the target's side of walls: moves nearer at once, and back out slowly.
class WallAvoidance : public RigExtension {
public:
    std::uint32_t Mask;                    // layers that count as walls
    float Radius = 0.2f;                   // m, kept free around the camera
    float WayOutSeconds = 0.3f;            // to return to the full distance
    static constexpr float Thing = 1.45f;  // m: a phone box at an angle, a planter
    float Slim = Thing;                    // m: things up to this width don't count as walls, but become see-through
    /// m from the target. Rather than come nearer, the camera enters a house, which isn't drawn from inside, or passes
    /// through a thin wall.
    float Least = 0;
    /// The nearer the camera has to come, the more it rises, by up to this many m, and looks down, by up to this many
    /// degrees: otherwise a wide target would fill half of the picture.
    float Lift = 0, LookDown = 0;
    /// Beside a house, it moves away from the wall by up to this many m, and turns away by up to this many degrees:
    /// otherwise the wall would fill half of the picture.
    float Aside = 0, LookAside = 0;

    WallAvoidance();
    void OnShown(RigCamera& camera, RigState& state, float seconds) override;
    static bool IsSlim(const Collider& collider, float width = Thing);
    /// Whether this place is inside a house that the target is in front of, or right behind a thin wall at his back.
    static bool IsInHouse(Vector3 place, Vector3 target);

protected:
    void OnEnabled() override {
        _share = 1;
        _inwards = 0;
        _along = Vector3{0};
        _aside = 0;
        _height = Lowest;
    }

private:
    /// Distance to the nearest hit; the whole length if there is none.
    float Nearest(std::span<const RayHit> hits, float length) const;
    /// How much of the line from the target to the camera is free, 0..1.
    float FreeShare(Vector3 target, Vector3 place) const;
    /// The house next door may stick out further: the share of the line that is usable without seeing its side.
    float ShareBesideNeighbour(Vector3 target, Vector3 place, float share) const;
    void LookOver(Vector3 place, RigState& state) const;
    /// The correction that keeps away from a wall beside the target, if necessary over his head to the other shoulder.
    Vector3 Inwards(Vector3 target, Vector3 place, const Quaternion& view, float seconds);

    /// The correction that lets it slide along a wall at the target's side, instead of entering the house.
    Vector3 Along(Vector3 target, Vector3 place, float seconds);

    void KeepAside(Vector3 target, RigState& state, float seconds);

    static constexpr float Lowest = std::numeric_limits<float>::lowest();

    float _share = 1;
    float _inwards = 0;      // m
    float _aside = 0;        // m, to the right
    Vector3 _along{0};       // m
    float _height = Lowest;  // m, the target's in the last frame

    DESCRIBED(WallAvoidance)
};

}  // namespace engine
