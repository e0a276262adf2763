#pragma once
#include "engine/base/Type.h"
#include "engine/loop/Waits.h"

namespace game {
using namespace engine;

enum class TrafficLightState { Stop, Wait, Move };
DESCRIBE_ENUM(TrafficLightState, Stop, Wait, Move)
class ITrafficLight {
public:
    virtual ~ITrafficLight() = default;
    virtual bool IsStopSignalFirst() const = 0;
    virtual TrafficLightState State() const = 0;
    virtual void InitializeState(TrafficLightState previousState,
                                 TrafficLightState state) = 0;  // and continues by itself
    virtual void ForceSetState(TrafficLightState state) = 0;    // and stays there
};
class ITrafficLightService {
public:
    virtual ~ITrafficLightService() = default;
    virtual void SynchronizeLights() = 0;
    virtual void AddTrafficLight(ITrafficLight* light) = 0;
    virtual void RemoveTrafficLight(ITrafficLight* light) = 0;
    virtual void SetAllSignals(TrafficLightState state) = 0;
};

}  // namespace game
