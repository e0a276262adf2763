#pragma once
#include "engine/base/Vector.h"

namespace engine {

/// How people in a crowd avoid each other, each doing half of it. Positions are x and z of the world.
struct CrowdAvoidance {
    struct Defaults {
        float NeighbourDistance = 10;  // m
        int MaxNeighbours = 4;
        float TimeHorizon = 5;  // s, how far it looks ahead
        float Radius = 0.4f;    // m
        float MaxSpeed = 8;     // m/s
        Vector2 Velocity{0};
    };
    /// Call before adding the first agent; throws after that.
    static void SetDefaults(const Defaults& defaults);
    static int AddAgent(Vector2 position);
    static Vector2 Position(int agent);
    static void SetPosition(int agent, Vector2 position);
    static Vector2 Velocity(int agent);
    static void SetVelocity(int agent, Vector2 velocity);
    static void SetPreferredVelocity(int agent, Vector2 velocity);
    static void Step(float seconds);
    static bool IsActive();
    static void SetActive(bool active);
    static bool IsCleared();  // no agents: numbers still held are invalid
    static void Clear();
};

}  // namespace engine
