#pragma once
#include <vector>

#include "engine/container/Implements.h"
#include "game/city/traffic/lights/ITrafficLightService.h"

namespace game {

/// All lights of the loaded scenes, synchronised.
class TrafficLightService final : public Implements<ITrafficLightService> {
public:
    void SynchronizeLights() override;
    void AddTrafficLight(ITrafficLight* light) override { _trafficLights.push_back(light); }
    void RemoveTrafficLight(ITrafficLight* light) override { std::erase(_trafficLights, light); }
    void SetAllSignals(TrafficLightState state) override;

private:
    std::vector<ITrafficLight*> _trafficLights;
};

}  // namespace game
