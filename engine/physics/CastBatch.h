#pragma once
#include <span>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/physics/Physics.h"

namespace engine {

/// Rays and sphere casts requested now and read later. It lives as long as its owner, and never makes anyone wait: add
/// casts, call Schedule, and check again in a later update.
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
    bool IsFinished() const { return _isScheduled; }  // false if nothing is scheduled
    /// The nearest hit of each cast, in the order they were added; Hit is nullptr if there was none, or if the collider
    /// is gone by now. Ends the batch: new casts can be added.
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
