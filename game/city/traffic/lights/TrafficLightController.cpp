#include "game/city/traffic/lights/TrafficLightController.h"

#include <algorithm>
#include <limits>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/city/traffic/CarTrafficConfigurations.h"

namespace game {

DESCRIBE(TrafficLightSignalState, state, signalObjects)
DESCRIBE(TrafficLightController, isStopOnStart, zebraCentre, zebraHalfSize, stopObjects, signalSet)

void TrafficLightController::Construct(ITrafficLightConfigurations* configurations,
                                       ITrafficLightService* trafficLightService) {
    _configurations = configurations;
    _trafficLightService = trafficLightService;
    _trafficLightService->AddTrafficLight(this);
}
void TrafficLightController::OnCreated() {
    if (zebraHalfSize.y > 0) Zebras::Add(this);
}
void TrafficLightController::OnDestroyed() {
    if (_trafficLightService != nullptr) _trafficLightService->RemoveTrafficLight(this);
    Zebras::Remove(this);
}

void TrafficLightController::InitializeState(TrafficLightState previousState, TrafficLightState state) {
    _previousState = previousState;
    _state = state;
    Show();
    ScheduleSwitch();
    _isInitialized = true;
}
void TrafficLightController::ForceSetState(TrafficLightState state) {
    _isInitialized = false;
    _state = state;
    Show();
}

void TrafficLightController::OnUpdate() {
    if (!_isInitialized || Clock::RealTime() < _switchTime) return;
    const TrafficLightState before = _previousState;
    _previousState = _state;
    if (_state != TrafficLightState::Wait) {
        _state = TrafficLightState::Wait;
    } else {
        _state = before == TrafficLightState::Stop ? TrafficLightState::Move : TrafficLightState::Stop;
    }
    Show();
    ScheduleSwitch();
}

void TrafficLightController::Show() {
    for (const TrafficLightSignalState& signal : signalSet)
        for (const Ref<SceneObject>& lamp : signal.signalObjects)
            if (lamp) lamp->SetActive(signal.state == _state);
    for (const Ref<SceneObject>& stop : stopObjects)
        if (stop) stop->SetActive(_state != TrafficLightState::Move);
}
void TrafficLightController::ScheduleSwitch() {
    _switchTime = Clock::RealTime() + (_state == TrafficLightState::Wait ? _configurations->PrepareDuration()
                                                                         : _configurations->StopDuration());
}

// ---- its zebra crossing

Vector2 TrafficLightController::ToZebra(Vector3 point) const {
    const Transform& self = GetTransform();
    const Vector3 way = point - self.Position();
    return Vector2{Dot(way, self.Right()), Dot(way, self.Forward())} - zebraCentre;
}
Vector3 TrafficLightController::ToWorld(Vector2 place) const {
    const Transform& self = GetTransform();
    place += zebraCentre;
    return self.Position() + self.Right() * place.x + self.Forward() * place.y;
}
float TrafficLightController::SecondsToCross() const {
    const bool isAboutToMove = _state == TrafficLightState::Wait && _previousState == TrafficLightState::Stop;
    if (_state != TrafficLightState::Stop && !isAboutToMove) return 0;
    if (!_isInitialized) return isAboutToMove ? 0 : std::numeric_limits<float>::infinity();
    const float left = std::max(_switchTime - Clock::RealTime(), 0.0f);
    return isAboutToMove ? left : left + _configurations->PrepareDuration();
}

}  // namespace game
