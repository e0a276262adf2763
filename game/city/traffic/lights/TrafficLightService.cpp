#include "game/city/traffic/lights/TrafficLightService.h"

#include "game/common/Binding.h"

namespace game {

BINDING(TrafficLightService) { builder.BindInterfacesTo<TrafficLightService>(); }

// All lights start with the common wait; then a crossing's two groups take turns.
void TrafficLightService::SynchronizeLights() {
    for (ITrafficLight* light : _trafficLights) {
        light->InitializeState(light->IsStopSignalFirst() ? TrafficLightState::Stop : TrafficLightState::Move,
                               TrafficLightState::Wait);
    }
}
void TrafficLightService::SetAllSignals(TrafficLightState state) {
    for (ITrafficLight* light : _trafficLights) light->ForceSetState(state);
}

}  // namespace game
