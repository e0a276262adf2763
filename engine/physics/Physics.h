#pragma once
#include <cstdint>
#include <span>

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace engine {

class Collider;
class RigidBody;

enum class Triggers { Report, Ignore };  // casts that look for stop areas report triggers; sight rays ignore them
struct RayHit {
    Vector3 Point{0}, Normal{0};
    float Distance = 0;
    Collider* Hit = nullptr;
    RigidBody* Body = nullptr;
};

/// Hits are sorted, nearest first, one per collider, none for a shape containing the origin. Returns how many were
/// written. The direction may have any length; a zero one hits nothing.
struct Physics {
    static int Raycast(Vector3 origin, Vector3 direction, float length, std::uint32_t mask, std::span<RayHit> hits,
                       Triggers triggers = Triggers::Report);
    static int SphereCast(Vector3 origin, float radius, Vector3 direction, float length, std::uint32_t mask,
                          std::span<RayHit> hits, Triggers triggers = Triggers::Report);
    static int OverlapSphere(Vector3 centre, float radius, std::uint32_t mask, std::span<Collider*> hits,
                             Triggers triggers = Triggers::Report);
    static int OverlapBox(Vector3 centre, Vector3 halfSize, Quaternion rotation, std::uint32_t mask,
                          std::span<Collider*> hits, Triggers triggers = Triggers::Report);
    static void SyncTransforms();  // also happens automatically before each step and each query

    static Vector3 Gravity();
    static void SetGravity(Vector3 gravity);
    /// Which layers touch each other: bodies, characters and triggers, not queries. LayerPairs.h has the initial
    /// settings.
    static void SetLayersCollide(int a, int b, bool collide);

    // The frame loop does all of this automatically; tests and tools may call it themselves, in this order.
    /// Moves interpolated bodies to their true places, before a frame's first step.
    static void BeginSteps();
    static void Step(float seconds);  // including its events, but not the components' own steps
    /// Shows interpolated bodies at this share of the way from the last but one step to the last.
    static void ShowBetweenSteps(float share);
    /// Reports what entered and left triggers, including things switched off.
    static void DeliverEvents();
    /// Off: nothing moves automatically.
    static bool RunsByItself();
    static void SetRunsByItself(bool on);
    /// Off: casts see moved transforms only after the next step or SyncTransforms.
    static bool SyncsByItself();
    static void SetSyncsByItself(bool on);
};

}  // namespace engine
