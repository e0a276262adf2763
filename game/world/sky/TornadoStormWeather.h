#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/container/Implements.h"
#include "game/world/sky/IWeatherSystem.h"

namespace game {

class IEnvironmentEffectService;
class IPlayerProvider;
class ITornado;
class ITornadoFactory;
class IUnit;

/// Settings of one storm. Distances are in metres from a player in a vehicle, or on foot if marked "Unmounted".
struct TornadoStormWeatherConfig {
    float Duration = 0;  // s
    std::string EnvironmentId;
    std::string TornadoId;
    Vector2 MinMaxTornadoSpawnRange{0};
    Vector2 MinMaxTornadoSpawnRangeUnmounted{0};
    int TornadoAmount = 0;
    float DelayToStartSpawn = 0;  // s
    std::vector<std::shared_ptr<ITornadoConfig>> TornadoConfigSet;
    float TornadoDespawnDistance = 0;
    float TornadoDespawnDistanceUnmounted = 0;
};

/// Tornados roam around the player; if he leaves one behind, another appears ahead.
class TornadoStormWeather final : public Implements<IWeather> {
public:
    TornadoStormWeather(IWeatherInterrupter& weatherInterrupter, TornadoStormWeatherConfig config,
                        IEnvironmentEffectService& environmentEffectService, ITornadoFactory& tornadoFactory,
                        IPlayerProvider& playerProvider);

    WeatherType Type() const override { return WeatherType::TornadoStorm; }
    Task<WeatherResponse> PlayAsync(CancellationToken token) override;

private:
    void Prepare();
    void Clear();
    void Interrupt() { _interrupted = true; }
    bool IsWeatherPlaying() const;

    Task<> SpawnTornadoProcessAsync(CancellationToken spawnToken);
    void KeepTornadosAround(const IUnit& player);
    void SpawnMissing(Vector3 center, Vector2 range);
    void SpawnTornado(Vector3 position);
    void ReleaseTornado(std::size_t index);
    void OnTornadoDestroyed(ITornado* tornado);

    IWeatherInterrupter& _weatherInterrupter;
    TornadoStormWeatherConfig _config;
    IEnvironmentEffectService& _environmentEffectService;
    ITornadoFactory& _tornadoFactory;
    IPlayerProvider& _playerProvider;
    bool _interrupted = false;
    Subscription _interruption;
    float _stopWeatherTime = 0;  // game time
    CancellationSource _tornadoSpawnToken;
    std::vector<Ref<ITornado>> _tornadoObjects;  // in order of appearance
    Vector3 _referencePosition{0};               // follows the player in steps, to show which way he is going
};

}  // namespace game
