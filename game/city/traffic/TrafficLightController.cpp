#include "game/city/traffic/TrafficLightController.h"

#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/city/traffic/CarTrafficConfigurations.h"

namespace game {

DESCRIBE(TrafficLightSignalState, state, signalObjects)
DESCRIBE(TrafficLightController, isStopOnStart, stopObjects, signalSet)

void TrafficLightController::Construct(ITrafficLightConfigurations* configurations,
                                       ITrafficLightService* trafficLightService) {
    _configurations = configurations;
    _trafficLightService = trafficLightService;
    _trafficLightService->AddTrafficLight(this);
}
void TrafficLightController::OnDestroyed() {
    if (_trafficLightService != nullptr) _trafficLightService->RemoveTrafficLight(this);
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

}  // namespace game
