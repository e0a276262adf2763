#include <algorithm>
#include <cmath>

#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "engine/render/Environment.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/units/IUnit.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/world/sky/IWeatherSystem.h"

namespace game {
namespace {

/// The city's radio warns of a storm and comments when it is over. The streets stay wet for a while.
class WeatherNews final : public Implements<IInitializable, ITickable, IDisposable> {
public:
    WeatherNews(IWeatherSystem* weatherSystem, IPlayerProvider* playerProvider, SignalBus* signalBus)
        : _weatherSystem(AssertUtils::NotNull(weatherSystem, "weatherSystem")),
          _playerProvider(AssertUtils::NotNull(playerProvider, "playerProvider")),
          _signalBus(AssertUtils::NotNull(signalBus, "signalBus")) {}

    void Initialize() override {
        _subscription = _weatherSystem.CurrentWeather().Subscribe({this, &WeatherNews::OnWeather});
    }
    void Dispose() override { _subscription.End(); }

    void Tick() override {
        const float drier = Environment::Wetness() * std::exp(-Clock::Delta() / DryingTime);
        Environment::SetWetness(std::max(drier, Environment::Overcast()));
    }

private:
    void OnWeather(const WeatherType& weather) {
        if (weather == _weather) return;
        _weather = weather;
        const IUnit* player = _playerProvider.Player();
        const float lastFlight = player == nullptr ? 0 : player->State()->NextAvailableTornadoGrab();
        if (weather == WeatherType::TornadoStorm) {
            _lastFlight = lastFlight;
            _isSecond = !_isSecond;
            return Say(_isSecond ? "Radio/AnotherStormComes" : "Radio/StormComes");
        }
        if (lastFlight > _lastFlight) return Say("Radio/StormOverAfterFlight");
        Say(_isSecond ? "Radio/AnotherStormOver" : "Radio/StormOver");
    }
    void Say(const char* term) { _signalBus.Fire(WalkieTalkieMessageSignal{"Radio/CityRadio", term, MessageTime}); }

    static constexpr float MessageTime = 7;  // s
    static constexpr float DryingTime = 90;  // s until the streets are a third as wet

    IWeatherSystem& _weatherSystem;
    IPlayerProvider& _playerProvider;
    SignalBus& _signalBus;
    Subscription _subscription;
    WeatherType _weather = WeatherType::None;
    bool _isSecond = true;  // every other storm, which has words of its own
    float _lastFlight = 0;  // the player's latest tornado flight when the storm began
};

}  // namespace

BINDING(WeatherNews) { builder.BindInterfacesTo<WeatherNews>(); }

}  // namespace game
