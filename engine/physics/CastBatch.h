#pragma once
#include <span>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/physics/Physics.h"

namespace engine {

/// Rays and sphere casts that are asked for now and read later. It lives as long as its owner, and nobody ever waits
/// for it: add, Schedule, and look again in a later update.
class CastBatch {
public:
    CastBatch();
    ~CastBatch();
    void AddRay(Vector3 origin, Vector3 direction, float length, std::uint32_t mask,
                Triggers triggers = Triggers::Ignore);
    void AddSphere(Vector3 origin, float radius, Vector3 direction, float length, std::uint32_t mask,
                   Triggers triggers = Triggers::Ignore);
    void Schedule();
    bool IsScheduled() const { return _isScheduled; }
    bool IsFinished() const { return _isScheduled; }  // false when nothing is scheduled
    /// The nearest hit of each cast, in the order in which they were added; Hit is nullptr where there was none, or
    /// where it is gone meanwhile. Ends the batch: the next casts can be added.
    std::span<const RayHit> Complete();

private:
    struct Cast {
        Vector3 Origin{0}, Direction{0};
        float Radius = 0, Length = 0;
        std::uint32_t Mask = 0;
        Triggers Reported = Triggers::Ignore;
    };

    std::vector<Cast> _casts;
    std::vector<RayHit> _hits;
    std::vector<Ref<Collider>> _colliders;
    std::vector<Ref<RigidBody>> _bodies;
    bool _isScheduled = false;
};

}  // namespace engine
