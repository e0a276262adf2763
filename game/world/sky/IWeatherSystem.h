#pragma once
#include <memory>

#include "engine/base/Event.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/metagame/progress/MissionResponse.h"
#include "game/world/sky/WeatherConfig.h"

namespace game {
using namespace engine;

struct WeatherResponse {
    MissionStatus Status = MissionStatus::CompleteWithSuccess;  // failed if it was interrupted
    float Duration = 0;                                         // seconds it lasted
};
class IWeather {
public:
    virtual ~IWeather() = default;
    virtual WeatherType Type() const = 0;
    virtual Task<WeatherResponse> PlayAsync(CancellationToken token) = 0;
};
class IWeatherFactory {
public:
    virtual ~IWeatherFactory() = default;
    virtual std::shared_ptr<IWeather> Create(WeatherType type) = 0;
};
class IWeatherInterrupter {
public:
    virtual ~IWeatherInterrupter() = default;
    virtual Event<>& OnRequestInterrupt() = 0;
    virtual bool IsInterrupted() const = 0;
    virtual void Interrupt() = 0;  // ends the present weather; another may follow
};
class IWeatherResolver {
public:
    virtual ~IWeatherResolver() = default;
    virtual Task<bool> WaitForSystemActivationAsync(CancellationToken token) = 0;
    virtual Task<std::shared_ptr<IWeather>> GetNextWeatherAsync() = 0;
    virtual void HandleResponse(WeatherResponse response) = 0;
};
class IWeatherSystem {
public:
    virtual ~IWeatherSystem() = default;
    virtual IReadOnlyReactiveProperty<WeatherType>& CurrentWeather() = 0;
};

}  // namespace game
