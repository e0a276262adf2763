#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/city/traffic/ITrafficLightService.h"

namespace engine {
class SceneObject;
}

namespace game {

class ITrafficLightConfigurations;

struct TrafficLightSignalState {
    TrafficLightState state = TrafficLightState::Stop;
    std::vector<Ref<SceneObject>> signalObjects;  // the lamps that are lit then

    DESCRIBED(TrafficLightSignalState)
};

/// Stop, wait, move, wait, in real time: it goes on while the game is paused.
class TrafficLightController : public Component, public ITrafficLight {
public:
    bool isStopOnStart = false;
    std::vector<Ref<SceneObject>> stopObjects;  // cars that drive by themselves stop at them
    std::vector<TrafficLightSignalState> signalSet;

    void Construct(ITrafficLightConfigurations* configurations, ITrafficLightService* trafficLightService);
    bool IsStopSignalFirst() const override { return isStopOnStart; }
    TrafficLightState State() const override { return _state; }
    void InitializeState(TrafficLightState previousState, TrafficLightState state) override;
    void ForceSetState(TrafficLightState state) override;

protected:
    void OnUpdate() override;
    void OnDestroyed() override;

private:
    void Show();
    void ScheduleSwitch();

    TrafficLightState _state = TrafficLightState::Stop;
    TrafficLightState _previousState = TrafficLightState::Stop;
    bool _isInitialized = false;  // it changes by itself
    ITrafficLightConfigurations* _configurations = nullptr;
    ITrafficLightService* _trafficLightService = nullptr;
    float _switchTime = 0;  // s of real time

    DESCRIBED(TrafficLightController)
};

}  // namespace game
