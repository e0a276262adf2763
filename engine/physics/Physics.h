#pragma once
#include <cstdint>
#include <span>

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace engine {

class Collider;
class RigidBody;

enum class Triggers { Report, Ignore };  // stop areas are found by casts that report; sight rays ignore
struct RayHit {
    Vector3 Point{0}, Normal{0};
    float Distance = 0;
    Collider* Hit = nullptr;
    RigidBody* Body = nullptr;
};

/// Nearest first, one hit per collider, none for a shape that contains the origin. Returns how many were written. The
/// direction may have any length; a zero one hits nothing.
struct Physics {
    static int Raycast(Vector3 origin, Vector3 direction, float length, std::uint32_t mask, std::span<RayHit> hits,
                       Triggers triggers = Triggers::Report);
    static int SphereCast(Vector3 origin, float radius, Vector3 direction, float length, std::uint32_t mask,
                          std::span<RayHit> hits, Triggers triggers = Triggers::Report);
    static int OverlapSphere(Vector3 centre, float radius, std::uint32_t mask, std::span<Collider*> hits,
                             Triggers triggers = Triggers::Report);
    static int OverlapBox(Vector3 centre, Vector3 halfSize, Quaternion rotation, std::uint32_t mask,
                          std::span<Collider*> hits, Triggers triggers = Triggers::Report);
    static void SyncTransforms();  // written transforms also go in by themselves before each step and each query

    static Vector3 Gravity();
    static void SetGravity(Vector3 gravity);
    /// Which layers touch each other: bodies, characters and triggers, not queries. LayerPairs.h has
    /// what holds at first.
    static void SetLayersCollide(int a, int b, bool collide);

    // The frame loop runs all of this by itself; tests and tools may do it by hand, in this order.
    /// Interpolated bodies show where they really are, before a frame's first step.
    static void BeginSteps();
    static void Step(float seconds);  // with its events, but without the components' own steps
    /// Interpolated bodies are shown this share of the way from the last step but one to the last.
    static void ShowBetweenSteps(float share);
    /// What entered and left, also by being switched off.
    static void DeliverEvents();
    /// Off: nothing moves by itself any more.
    static bool RunsByItself();
    static void SetRunsByItself(bool on);
    /// Off: casts see written transforms only after the next step or SyncTransforms.
    static bool SyncsByItself();
    static void SetSyncsByItself(bool on);
};

}  // namespace engine
