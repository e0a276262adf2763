/*
 * Carries held things round a circle and decides when each of them moves outward to the next orbit
 * or is thrown. An orbit creates its places evenly spaced and moves them with the pivot, while
 * each place steps its own controller towards its position. A controller leaves a place in two
 * ways: handed over to another orbit, still alive, or released through OnObjectGone, which tells
 * listeners and disposes of it.
 */
#include "game/world/tornado/TornadoOrbit.h"

#include <cmath>

#include "engine/base/Geometry.h"
#include "game/world/tornado/ITornadoGrabController.h"

namespace game {

DESCRIBE(TornadoSettings, MaxTornadoObjectCount, TornadoForce, DistanceToStop, IsImpactPlayer, TornadoDamagePerSecond,
         UnitDamagePerSecond, PlayerDamagePerSecond, PlayerVehicleDamagePerSecond, OverrideGrabDuration,
         PlayerGrabDuration, PlayerGrabImmuneDuration)
DESCRIBE(TornadoMovementSettings, changeDirectionSpeedRange, speedRange, velocity, overtakingSpeed)
DESCRIBE(TornadoOrbitSettings, Radius, Height, Speed, PointsCont, timeToNextCircle, timeToDrop)

namespace {
constexpr float TwoPi = 2 * Pi;
}

// ---- a place on an orbit

TornadoOrbitPoint::TornadoOrbitPoint(TornadoOrbit& orbit, float angle) : _orbit(orbit), _angle(angle) {}

void TornadoOrbitPoint::Take(std::shared_ptr<ITornadoGrabController> controller, int id) {
    _controller = std::move(controller);
    _controllerId = id;
    _objectHoldDuration = 0;
    // Lets a thing that is destroyed while held free its place at once.
    _destruction = _controller->OnHandleDestroy().Subscribe({this, &TornadoOrbitPoint::OnObjectGone});
}

void TornadoOrbitPoint::Move(Vector3 center, float seconds) {
    const TornadoOrbitSettings& settings = _orbit.Settings();
    _angle += settings.Speed * seconds;
    if (_angle >= TwoPi) _angle -= TwoPi;
    _center = center;
    _position = center + Vector3{std::cos(_angle), 0, std::sin(_angle)} * settings.Radius;
}

void TornadoOrbitPoint::Simulate(float seconds) {
    if (_controller == nullptr) return;
    const std::shared_ptr<ITornadoGrabController> held = _controller;  // the thing may be released during its own step
    held->Simulate(_position, seconds);
    // The step may have destroyed the thing, and OnObjectGone has then emptied this place.
    if (_controller == nullptr) return;
    _objectHoldDuration += seconds;
    const TornadoOrbitSettings& settings = _orbit.Settings();
    if (held->ReadyToThrow()) return Throw();
    // With timeToNextCircle 3 and timeToDrop 8, it looks for room in every step from 3 s on and
    // throws at 8 s if none was found. Take restarts the count on the next orbit.
    if (_objectHoldDuration >= settings.timeToNextCircle && TryMoveToNextOrbit()) return;
    if (_objectHoldDuration >= settings.timeToDrop) Throw();
}

bool TornadoOrbitPoint::TryMoveToNextOrbit() {
    const TornadoOrbit* next = _orbit.NextOrbit();
    TornadoOrbitPoint* point = next == nullptr ? nullptr : next->FreePointNear(_controller->ObjectPosition());
    if (point == nullptr) return false;
    const std::shared_ptr<ITornadoGrabController> controller = _controller;
    const int id = _controllerId;
    // Unsubscribes this place before the next one subscribes, so a later destruction is handled
    // only by the new holder. No event is raised, since the thing is still held.
    Clear();
    point->Take(controller, id);
    return true;
}

// Throws along the circle, in the direction of rotation.
void TornadoOrbitPoint::Throw() {
    const std::shared_ptr<ITornadoGrabController> held = _controller;
    // At angle 0 the outward direction is (1, 0, 0), and the turn makes it (0, 0, 1), which is
    // where a growing angle leads.
    held->Throw(AngleAxis(-90, {0, 1, 0}) * Normalized(_position - _center));
    // Throw may have raised OnHandleDestroy and so emptied the place already; releasing twice
    // would call Dispose on null.
    if (_controller != nullptr) OnObjectGone();
}

void TornadoOrbitPoint::OnObjectGone() {
    // Goes first, while listeners can still read the controller and its id from this place.
    _onControlledObjectDestroy(this);
    const std::shared_ptr<ITornadoGrabController> controller = _controller;
    // Comes before Dispose, so that an event raised there no longer reaches this place. The local
    // copy keeps the controller alive meanwhile.
    Clear();
    controller->Dispose();
}

void TornadoOrbitPoint::Clear() {
    _destruction.End();
    _controller = nullptr;
    _controllerId = 0;
}

// ---- the orbit

TornadoOrbit::TornadoOrbit(const TornadoOrbitSettings& settings, Vector3 pivot) : _settings(settings) {
    for (int i = 0; i < settings.PointsCont; ++i) {
        const float angle = TwoPi * static_cast<float>(i) / static_cast<float>(settings.PointsCont);
        _points.push_back(MakeOwned<TornadoOrbitPoint>(*this, angle));
    }
    // Zero seconds: gives the places their first positions without turning them.
    Move(pivot, 0);
}

void TornadoOrbit::Move(Vector3 pivot, float seconds) {
    const Vector3 center = pivot + Vector3{0, _settings.Height, 0};
    for (const Owned<TornadoOrbitPoint>& point : _points) point->Move(center, seconds);
}

TornadoOrbitPoint* TornadoOrbit::FreePoint() const {
    for (const Owned<TornadoOrbitPoint>& point : _points) {
        if (point->TornadoGrabController() == nullptr) return point.get();
    }
    return nullptr;
}

TornadoOrbitPoint* TornadoOrbit::FreePointNear(Vector3 position) const {
    TornadoOrbitPoint* nearest = nullptr;
    float least = 0;
    for (const Owned<TornadoOrbitPoint>& point : _points) {
        if (point->TornadoGrabController() != nullptr) continue;
        // Squared distances order the places just as well and need no root. On a tie the earlier
        // place stays.
        const float distance = SquaredLength(point->Position() - position);
        if (nearest != nullptr && distance >= least) continue;
        nearest = point.get();
        least = distance;
    }
    return nearest;
}

}  // namespace game
