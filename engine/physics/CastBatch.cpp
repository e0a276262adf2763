/*
 * Runs queued casts in one go and hands out their results later. Schedule fills one hit per cast
 * and keeps a Ref to its collider and body; Complete writes what those Refs give by then back into
 * the hits, and reopens the batch for adding. The calls must come in the order add, Schedule,
 * Complete.
 */
#include "engine/physics/CastBatch.h"

#include "engine/base/Errors.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"

namespace engine {

CastBatch::CastBatch() = default;
CastBatch::~CastBatch() = default;

// A ray is stored as a sphere of radius 0, which Schedule sends to Raycast.
void CastBatch::AddRay(Vector3 origin, Vector3 direction, float length, std::uint32_t mask, Triggers triggers) {
    AddSphere(origin, 0, direction, length, mask, triggers);
}
void CastBatch::AddSphere(Vector3 origin, float radius, Vector3 direction, float length, std::uint32_t mask,
                          Triggers triggers) {
    if (_isScheduled)
        throw InvalidOperationError("These casts are not read yet: Complete the batch before adding to it");
    _casts.push_back({origin, direction, radius, length, mask, triggers});
}

/// Casts at once: the whole city's casts of a frame take less time than waking a thread, and runs stay repeatable.
void CastBatch::Schedule() {
    if (_isScheduled) throw InvalidOperationError("The batch is scheduled already");
    _isScheduled = true;
    _hits.assign(_casts.size(), {});
    _colliders.clear();
    _bodies.clear();
    for (std::size_t i = 0; i < _casts.size(); ++i) {
        const Cast& cast = _casts[i];
        // Room for one hit makes each cast keep only its nearest.
        const std::span<RayHit> hit(&_hits[i], 1);
        if (cast.Radius > 0)
            Physics::SphereCast(cast.Origin, cast.Radius, cast.Direction, cast.Length, cast.Mask, hit, cast.Reported);
        else
            Physics::Raycast(cast.Origin, cast.Direction, cast.Length, cast.Mask, hit, cast.Reported);
        _colliders.emplace_back(_hits[i].Hit);
        _bodies.emplace_back(_hits[i].Body);
    }
}

std::span<const RayHit> CastBatch::Complete() {
    if (!_isScheduled) return {};
    _isScheduled = false;
    // _hits stays, because the returned span points into it; the next Schedule overwrites it.
    _casts.clear();
    for (std::size_t i = 0; i < _hits.size(); ++i) {
        _hits[i].Hit = _colliders[i].Get();
        _hits[i].Body = _bodies[i].Get();
    }
    return _hits;
}

}  // namespace engine
