#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/city/traffic/lights/ITrafficLightService.h"
#include "game/units/npc/Zebras.h"

namespace engine {
class SceneObject;
}

namespace game {

class ITrafficLightConfigurations;

struct TrafficLightSignalState {
    TrafficLightState state = TrafficLightState::Stop;
    std::vector<Ref<SceneObject>> signalObjects;  // the lamps lit in this state

    DESCRIBED(TrafficLightSignalState)
};

/// Stop, wait, move, wait, in real time: it continues while the game is paused. People cross in front of it when it is
/// red.
class TrafficLightController : public Component, public ITrafficLight, public IZebra {
public:
    bool isStopOnStart = false;
    Vector2 zebraCentre{0};                     // m, its own x and z
    Vector2 zebraHalfSize{0};                   // m, along the street and across it
    std::vector<Ref<SceneObject>> stopObjects;  // traffic stops at these
    std::vector<TrafficLightSignalState> signalSet;

    void Construct(ITrafficLightConfigurations* configurations, ITrafficLightService* trafficLightService);
    bool IsStopSignalFirst() const override { return isStopOnStart; }
    TrafficLightState State() const override { return _state; }
    void InitializeState(TrafficLightState previousState, TrafficLightState state) override;
    void ForceSetState(TrafficLightState state) override;
    Vector2 HalfSize() const override { return zebraHalfSize; }
    Vector2 ToZebra(Vector3 point) const override;
    Vector3 ToWorld(Vector2 place) const override;
    float SecondsToCross() const override;

protected:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;

private:
    void Show();
    void ScheduleSwitch();

    TrafficLightState _state = TrafficLightState::Stop;
    TrafficLightState _previousState = TrafficLightState::Stop;
    bool _isInitialized = false;  // it changes automatically
    ITrafficLightConfigurations* _configurations = nullptr;
    ITrafficLightService* _trafficLightService = nullptr;
    float _switchTime = 0;  // s of real time

    DESCRIBED(TrafficLightController)
};

}  // namespace game
