/*
 * Models one circle of a tornado as a ring of places, each empty or holding one controller with
 * its id. Move the orbit first and then simulate its points, because Simulate pulls towards the
 * position that Move has left. Orbits form a chain through NextOrbit, along which held things
 * travel.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Owned.h"
#include "engine/base/Vector.h"
#include "game/world/tornado/TornadoSettings.h"

namespace game {

class ITornadoGrabController;
class TornadoOrbit;

/// A place on an orbit, which can hold one thing.
class TornadoOrbitPoint : public Lifetime {
public:
    TornadoOrbitPoint(TornadoOrbit& orbit, float angle);

    Event<TornadoOrbitPoint*>& OnControlledObjectDestroy() { return _onControlledObjectDestroy; }
    Vector3 Position() const { return _position; }
    TornadoOrbit& CurrentOrbit() const { return _orbit; }
    ITornadoGrabController* TornadoGrabController() const { return _controller.get(); }  // nullptr: it is free
    int TornadoControllerId() const { return _controllerId; }

    // Expects a free place and a controller that is not null: a previous one would be replaced
    // without Dispose.
    void Take(std::shared_ptr<ITornadoGrabController> controller, int id);
    void Move(Vector3 center, float seconds);
    void Simulate(float seconds);
    // Needs a held thing; Simulate checks this before it calls.
    void Throw();

private:
    bool TryMoveToNextOrbit();
    void OnObjectGone();
    void Clear();

    // Ties the point to the orbit's address, so the orbit must not be moved or copied once built.
    TornadoOrbit& _orbit;
    float _angle;  // rad
    Vector3 _position{0}, _center{0};
    std::shared_ptr<ITornadoGrabController> _controller;
    Subscription _destruction;
    int _controllerId = 0;
    float _objectHoldDuration = 0;  // s
    Event<TornadoOrbitPoint*> _onControlledObjectDestroy;
};

class TornadoOrbit {
public:
    TornadoOrbit(const TornadoOrbitSettings& settings, Vector3 pivot);

    const TornadoOrbitSettings& Settings() const { return _settings; }
    const std::vector<Owned<TornadoOrbitPoint>>& Points() const { return _points; }
    TornadoOrbit* NextOrbit() const { return _nextOrbit; }  // nullptr: this is the last
    void SetNextOrbit(TornadoOrbit* orbit) { _nextOrbit = orbit; }
    TornadoOrbitPoint* FreePoint() const;  // the first one; nullptr: none
    TornadoOrbitPoint* FreePointNear(Vector3 position) const;
    void Move(Vector3 pivot, float seconds);

private:
    TornadoOrbitSettings _settings;
    std::vector<Owned<TornadoOrbitPoint>> _points;
    // Not owned; whoever links the orbits keeps the next one alive.
    TornadoOrbit* _nextOrbit = nullptr;
};

}  // namespace game
