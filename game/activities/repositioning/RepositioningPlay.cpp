// Script steps that move the hero elsewhere.
#include "engine/base/Quaternion.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/Waits.h"
#include "engine/program/Script.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/city/traffic/lights/ITrafficLightService.h"
#include "game/common/scene/ISceneLoader.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"

namespace game {
namespace {

/// Moves the hero to a place.
Task<> Place(ScriptArguments arguments) {
    const Vector3 position{arguments.Number(0), arguments.Number(1), arguments.Number(2)};
    Query::Game().Resolve<IPlayerRepositioningService>()->MoveToPoint(position,
                                                                      FromEuler({0, arguments.Number(3, 0), 0}));
    co_return;
}
const ScriptStep s_place{"place", "X Y Z [YAW]", "puts the hero at this point", &Place};

/// Moves the hero to the start of another scene.
Task<> Travel(ScriptArguments arguments) {
    IObjectResolver* game = &Query::Game();
    UnitVehicleUtility::TryLeaveVehicle(game->Resolve<IPlayerProvider>()->Player());  // the car is unloaded, too
    co_await game->Resolve<ISceneLoader>()->Load(std::string(arguments.Text(0)), false);
    for (int i = 0; i < 3; ++i) co_await EndOfFrame{};  // the story moves the hero there first
    game->Resolve<ITrafficLightService>()->SynchronizeLights();
    co_await game->Resolve<IPlayerRepositioningService>()->TryMoveToSpawnPoint();
}
const ScriptStep s_travel{"travel", "SCENE", "loads a scene and puts the hero at its starting point", &Travel};

}  // namespace
}  // namespace game
