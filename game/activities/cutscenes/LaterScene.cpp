#include "game/activities/cutscenes/LaterScene.h"

#include "engine/animation/AnimatedProperty.h"
#include "engine/base/Quaternion.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/camera/IPlayerTransformFollower.h"
#include "game/common/Ids.h"
#include "game/common/time/IDayNightCycle.h"
#include "game/metagame/heroes/IHeroesSquadService.h"
#include "game/ui/services/IFadePopupService.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/world/sky/IEnvironmentEffectService.h"
#include "game/world/sky/IWeatherSystem.h"
#include "game/world/streaming/IWorld.h"

namespace game {

DESCRIBE(LaterScene, _place, _turn, _sky)

static const AnimatedProperty s_hour{"hour", [](SceneObject& object, Vector3 values) {
                                         if (auto* scene = object.Get<LaterScene>()) scene->SetHour(values.x);
                                     }};

void LaterScene::Construct(IFadePopupService* fade, IHeroesSquadService* squad, IPlayerProvider* playerProvider,
                           IPlayerTransformFollower* follower, IDayNightCycle* clock, IEnvironmentEffectService* sky,
                           IWeatherInterrupter* weather, IWorldProvider* world) {
    _fade = fade;
    _squad = squad;
    _playerProvider = playerProvider;
    _follower = follower;
    _clock = clock;
    _environment = sky;
    _weather = weather;
    _world = world;
}

Task<> LaterScene::ArriveAsync() {
    constexpr float Dark = 1, LongestWait = 4;  // s
    co_await _fade->ShowAsync(0);
    const float start = Clock::RealTime();
    _squad->RestoreSquadHealth();
    _squad->TrySelectMember(CharacterId("Player"));
    _weather->Interrupt();
    _environment->StartEffect(_sky);
    co_await UnitUtils::TeleportToAsync(_playerProvider->Player(), _place, FromEuler({0, _turn, 0}));
    _follower->LookAtPlayerForward();
    const auto isReady = [this, start] {
        const float time = Clock::RealTime() - start;
        return time > LongestWait || (time > Dark && !_world->Current()->IsFilling());
    };
    co_await Until{isReady};
}

void LaterScene::SetHour(float hour) { _clock->SetNormalizedTime(hour / 24); }

}  // namespace game
