// Weather steps and queries for play scripts.
#include "engine/base/Quaternion.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "engine/render/Environment.h"
#include "engine/scene/Scene.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/world/sky/IWeatherSystem.h"
#include "game/world/tornado/Tornado.h"

namespace game {
namespace {

struct TornadosAnswer {
    DESCRIBED(TornadosAnswer)
    std::size_t count = 0;
    int held = 0;  // number of bodies they hold
    bool holds = false;
    std::vector<Vector3> places;  // m
};
DESCRIBE(TornadosAnswer, count, held, holds, places)

TornadosAnswer DescribeTornados(IObjectResolver&, std::string_view) {
    const std::vector<Tornado*> tornados = Scene::FindAll<Tornado>();
    TornadosAnswer answer{.count = tornados.size()};
    for (const Tornado* tornado : tornados) {
        answer.held += tornado->HeldCount();
        answer.places.push_back(tornado->Position());
    }
    answer.holds = answer.held > 0;
    return answer;
}
const Query s_tornados{"tornados", "the tornados now", &DescribeTornados};

struct WeatherAnswer {
    DESCRIBED(WeatherAnswer)
    std::string now;
    float clouds = 0;  // 0..1
    float sight = 0;   // m
};
DESCRIBE(WeatherAnswer, now, clouds, sight)

WeatherAnswer DescribeWeather(IObjectResolver& game, std::string_view) {
    const std::vector<IWeatherSystem*> systems = game.ResolveAll<IWeatherSystem>();
    const bool isStorm = !systems.empty() && systems[0]->CurrentWeather().Value() == WeatherType::TornadoStorm;
    return {isStorm ? "TornadoStorm" : "None", Environment::Overcast(), Environment::NoonFog().End};
}
const Query s_weather{"weather", "the weather now", &DescribeWeather};

/// Places a tornado ahead of the player; both distances are measured from him.
Task<> SpawnTornado(ScriptArguments arguments) {
    const IUnit* player = Query::Game().Resolve<IPlayerProvider>()->Player();
    const Vector3 offset{arguments.Number(1), 0, arguments.Number(2)};
    const float yaw = arguments.Count() > 4 ? arguments.Number(4) : 0;
    Query::Game().Resolve<SignalBus>()->Fire(SpawnTornadoSignal{arguments.Text(0), player->Body()->Position() + offset,
                                                                FromEuler({0, yaw, 0}), arguments.Number(3)});
    co_return;
}
const ScriptStep s_spawnTornado{"tornado", "ID X Z SECONDS [YAW]", "starts a tornado that far from the hero",
                                &SpawnTornado};

/// Starts a storm at once, independently of the normal weather.
Task<> PlayStorm(ScriptArguments arguments) {
    if (arguments.Count() > 0 && arguments.Text(0) == "never") {
        dynamic_cast<IDisposable&>(*Query::Game().Resolve<IWeatherSystem>()).Dispose();
        co_return;
    }
    const std::shared_ptr<IWeather> storm = Query::Game().Resolve<IWeatherFactory>()->Create(WeatherType::TornadoStorm);
    static std::shared_ptr<IWeather> s_storm;
    s_storm = storm;
    storm->PlayAsync(CancellationToken()).Forget();
    co_return;
}
const ScriptStep s_playStorm{"storm", "[never]", "starts a storm at once, or turns storms off", &PlayStorm};

}  // namespace
}  // namespace game
