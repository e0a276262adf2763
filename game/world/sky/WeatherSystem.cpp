#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/SubscribeToBoth.h"
#include "engine/loop/Task.h"
#include "engine/loop/Waits.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/TaskExtensions.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/metagame/progress/ISafeHouseStatusProvider.h"
#include "game/units/IUnit.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/world/sky/TornadoStormWeather.h"
#include "game/world/sky/WeatherConfig.h"

namespace game {
namespace {

/// Stops the weather during challenges and in the safe house.
class DefaultWeatherInterrupter final : public Implements<IWeatherInterrupter, IInitializable, IDisposable> {
public:
    DefaultWeatherInterrupter(IGlobalActivitiesProvider* globalActivitiesProvider,
                              ISafeHouseStatusProvider* safeHouseStatusProvider)
        : _globalActivitiesProvider(AssertUtils::NotNull(globalActivitiesProvider, "globalActivitiesProvider")),
          _safeHouseStatusProvider(AssertUtils::NotNull(safeHouseStatusProvider, "safeHouseStatusProvider")) {}

    Event<>& OnRequestInterrupt() override { return _onRequestInterrupt; }
    bool IsInterrupted() const override { return _isInterrupted; }
    void Interrupt() override { _onRequestInterrupt(); }
    void Initialize() override {
        _disposable = SubscribeToBoth<std::optional<bool>, bool>(_globalActivitiesProvider.IsChallengeRunning(),
                                                                 _safeHouseStatusProvider.IsInSafeHouse(),
                                                                 {this, &DefaultWeatherInterrupter::OnChanged});
    }
    void Dispose() override { _disposable.End(); }

private:
    void OnChanged(const std::optional<bool>& isChallengeRunning, const bool& isInSafeHouse) {
        _isInterrupted = isChallengeRunning.value_or(false) || isInSafeHouse;
        if (_isInterrupted) _onRequestInterrupt();
    }

    IGlobalActivitiesProvider& _globalActivitiesProvider;
    ISafeHouseStatusProvider& _safeHouseStatusProvider;
    Event<> _onRequestInterrupt;
    bool _isInterrupted = false;
    Subscription _disposable;
};

class WeatherFactory final : public Implements<IWeatherFactory> {
public:
    WeatherFactory(IWeatherConfigurations* weatherConfigurations, IWeatherInterrupter* weatherInterrupter,
                   IEnvironmentEffectService* environmentEffectService, ITornadoFactory* tornadoFactory,
                   IPlayerProvider* playerProvider)
        : _configurations(AssertUtils::NotNull(weatherConfigurations, "weatherConfigurations")),
          _weatherInterrupter(AssertUtils::NotNull(weatherInterrupter, "weatherInterrupter")),
          _environmentEffectService(AssertUtils::NotNull(environmentEffectService, "environmentEffectService")),
          _tornadoFactory(AssertUtils::NotNull(tornadoFactory, "tornadoFactory")),
          _playerProvider(AssertUtils::NotNull(playerProvider, "playerProvider")) {}

    std::shared_ptr<IWeather> Create(WeatherType weatherType) override {
        if (weatherType != WeatherType::TornadoStorm) {
            throw ArgumentOutOfRangeError("weatherType: " + std::to_string(static_cast<int>(weatherType)));
        }
        constexpr float DelayToStartSpawn = 3;  // s
        const auto tunings = _configurations.TornadoConfigSet();
        TornadoStormWeatherConfig config{
            .Duration = _configurations.GetDuration(weatherType),
            .EnvironmentId = _configurations.GetEnvironmentId(weatherType),
            .TornadoId = _configurations.GetTornadoId(),
            .MinMaxTornadoSpawnRange = _configurations.TornadoSpawnRange(),
            .MinMaxTornadoSpawnRangeUnmounted = _configurations.TornadoSpawnRangeNonVehicle(),
            .TornadoAmount = _configurations.TornadoAmount(),
            .DelayToStartSpawn = DelayToStartSpawn,
            .TornadoConfigSet{tunings.begin(), tunings.end()},
            .TornadoDespawnDistance = _configurations.TornadoDespawnDistance(),
            .TornadoDespawnDistanceUnmounted = _configurations.TornadoDespawnDistanceNonVehicle()};
        return MakeShared<TornadoStormWeather>(_weatherInterrupter, std::move(config), _environmentEffectService,
                                               _tornadoFactory, _playerProvider);
    }

private:
    IWeatherConfigurations& _configurations;
    IWeatherInterrupter& _weatherInterrupter;
    IEnvironmentEffectService& _environmentEffectService;
    ITornadoFactory& _tornadoFactory;
    IPlayerProvider& _playerProvider;
};

/// Chooses the next weather and when it comes.
class WeatherResolver final : public Implements<IWeatherResolver> {
public:
    WeatherResolver(IGameFeaturesConfiguration* gameFeaturesConfiguration, IPlayerProvider* playerProvider,
                    IGlobalActivitiesProvider* globalActivitiesProvider, IWeatherConfigurations* weatherConfigurations,
                    IWeatherFactory* weatherFactory, ISafeHouseStatusProvider* safeHouseStatusProvider)
        : _gameFeaturesConfiguration(AssertUtils::NotNull(gameFeaturesConfiguration, "gameFeaturesConfiguration")),
          _playerProvider(AssertUtils::NotNull(playerProvider, "playerProvider")),
          _globalActivitiesProvider(AssertUtils::NotNull(globalActivitiesProvider, "globalActivitiesProvider")),
          _weatherConfigurations(AssertUtils::NotNull(weatherConfigurations, "weatherConfigurations")),
          _weatherFactory(AssertUtils::NotNull(weatherFactory, "weatherFactory")),
          _safeHouseStatusProvider(AssertUtils::NotNull(safeHouseStatusProvider, "safeHouseStatusProvider")) {}

    Task<bool> WaitForSystemActivationAsync(CancellationToken token) override {
        co_await _playerProvider.GetPlayerAsync(token);
        _delayToNextWeather = _weatherConfigurations.GetDelayToFirstWeather();
        const std::vector<std::string>& disabled = _gameFeaturesConfiguration.DisabledFeatures();
        co_return std::ranges::find(disabled, "Weather") == disabled.end();
    }
    Task<std::shared_ptr<IWeather>> GetNextWeatherAsync() override {
        constexpr float Calm = 2;  // s
        co_await Seconds{_delayToNextWeather};
        while (!IsAcceptable()) co_await NextUpdate{};
        co_await Seconds{Calm};
        co_return _weatherFactory.Create(WeatherType::TornadoStorm);
    }
    void HandleResponse(WeatherResponse response) override {
        _delayToNextWeather = _weatherConfigurations.GetDelayToNextWeather(response.Status);
    }

private:
    bool IsAcceptable() const {
        const IUnit* player = _playerProvider.Player();
        const bool isInScene = player != nullptr && player->State()->IsCinematicPlaying();
        return !isInScene && !_globalActivitiesProvider.IsChallengeRunning().Value().value_or(false) &&
               !_safeHouseStatusProvider.IsInSafeHouse().Value();
    }

    IGameFeaturesConfiguration& _gameFeaturesConfiguration;
    IPlayerProvider& _playerProvider;
    IGlobalActivitiesProvider& _globalActivitiesProvider;
    IWeatherConfigurations& _weatherConfigurations;
    IWeatherFactory& _weatherFactory;
    ISafeHouseStatusProvider& _safeHouseStatusProvider;
    float _delayToNextWeather = 0;  // s
};

class WeatherSystem final : public Implements<IWeatherSystem, IInitializable, IDisposable> {
public:
    explicit WeatherSystem(IWeatherResolver* weatherResolver)
        : _weatherResolver(AssertUtils::NotNull(weatherResolver, "weatherResolver")) {}

    IReadOnlyReactiveProperty<WeatherType>& CurrentWeather() override { return _currentWeather; }
    void Initialize() override { StartWeatherProcessAsync(_cancellation.Token()).Forget(); }
    void Dispose() override { _cancellation.Cancel(); }

private:
    Task<> StartWeatherProcessAsync(CancellationToken token) {
        if (const bool isOff = !co_await _weatherResolver.WaitForSystemActivationAsync(token)) co_return;
        while (!token.IsCancelled()) {
            co_await TaskExtensions::Round(PlayNextAsync(token), token, "WeatherSystem");
            _currentWeather.SetValue(WeatherType::None);
        }
    }
    Task<> PlayNextAsync(CancellationToken token) {
        const std::shared_ptr<IWeather> weather = co_await _weatherResolver.GetNextWeatherAsync();
        const WeatherType type = weather->Type();
        _currentWeather.SetValue(type);
        Analytics::StartWeather(type);
        const WeatherResponse response = co_await weather->PlayAsync(token);
        Analytics::HandleWeatherResponse(type, response);
        _weatherResolver.HandleResponse(response);
    }

    IWeatherResolver& _weatherResolver;
    ReactiveProperty<WeatherType> _currentWeather{WeatherType::None};
    CancellationSource _cancellation;
};

}  // namespace

BINDING(DefaultWeatherInterrupter) { builder.BindInterfacesTo<DefaultWeatherInterrupter>(); }
BINDING(WeatherFactory) { builder.BindInterfacesTo<WeatherFactory>(); }
BINDING(WeatherResolver) { builder.BindInterfacesTo<WeatherResolver>(); }
BINDING(WeatherSystem) { builder.BindInterfacesTo<WeatherSystem>(); }

}  // namespace game
