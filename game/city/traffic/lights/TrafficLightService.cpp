#include "game/city/traffic/lights/TrafficLightService.h"

#include "game/common/Binding.h"

namespace game {

BINDING(TrafficLightService) { builder.BindInterfacesTo<TrafficLightService>(); }

// All lights begin with the common wait; then the two groups of a crossing take turns.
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
