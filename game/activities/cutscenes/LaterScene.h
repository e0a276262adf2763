#pragma once
#include <string>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class IDayNightCycle;
class IEnvironmentEffectService;
class IFadePopupService;
class IHeroesSquadService;
class IPlayerProvider;
class IPlayerTransformFollower;
class IWeatherInterrupter;
class IWorldProvider;

/// Makes a scene happen later, and elsewhere: in the dark, the story's own hero is brought there, whoever was played
/// last, and the sky changes. Timelines animate its "hour". Afterwards the game goes on in that place and at that time.
class LaterScene : public Component {
public:
    void Construct(IFadePopupService* fade, IHeroesSquadService* squad, IPlayerProvider* playerProvider,
                   IPlayerTransformFollower* follower, IDayNightCycle* clock, IEnvironmentEffectService* sky,
                   IWeatherInterrupter* weather, IWorldProvider* world);
    Task<> ArriveAsync();      // ends in the dark
    void SetHour(float hour);  // 0..24

private:
    Vector3 _place{0};
    float _turn = 0;   // degrees
    std::string _sky;  // an environment effect

    IFadePopupService* _fade = nullptr;
    IHeroesSquadService* _squad = nullptr;
    IPlayerProvider* _playerProvider = nullptr;
    IPlayerTransformFollower* _follower = nullptr;
    IDayNightCycle* _clock = nullptr;
    IEnvironmentEffectService* _environment = nullptr;
    IWeatherInterrupter* _weather = nullptr;
    IWorldProvider* _world = nullptr;
    DESCRIBED(LaterScene)
};

}  // namespace game
