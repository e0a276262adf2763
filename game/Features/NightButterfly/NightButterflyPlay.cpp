// What play scripts do with people who can be hired.
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "game/Features/NightButterfly/INightButterflyService.h"
#include "game/Features/SceneGrid/ISpawnAreaSegment.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/NPC/INpcProvider.h"
#include "game/Units/NPC/NpcController.h"
#include "game/Units/NPC/NpcLocalBlackboard.h"
#include "game/Units/Player/IPlayerProvider.h"

namespace game {
namespace {

std::string DescribeCompanions(IObjectResolver& game, std::string_view) {
    const IUnit* player = game.Resolve<IPlayerProvider>()->Player();
    int riding = 0;
    for (const NpcController* npc : game.Resolve<INpcProvider>()->ActiveNPC().Items()) {
        riding += npc->LocalBlackboard()->Leader.Value() == player && npc->Unit()->State()->InVehicle();
    }
    return "{\"hired\": " + std::to_string(game.Resolve<INightButterflyService>()->HiredAmount().Value()) +
           ", \"riding\": " + std::to_string(riding) + "}";
}
const Query s_companions{"companions", &DescribeCompanions};

Task<> BringCompanion(ScriptArguments arguments) {
    const IUnit* player = Query::Game().Resolve<IPlayerProvider>()->Player();
    auto place = std::make_shared<NpcNavmeshSpawnAreaSegment>();
    place->SquareCenter = player->Body()->Position() + Vector3{arguments.Number(0), 0, arguments.Number(1)};
    place->Radius = 2;
    const std::vector<std::shared_ptr<ISpawnAreaSegment>> places{place};
    Query::Game().Resolve<INightButterflyService>()->TrySpawn(places);
    co_return;
}
const ScriptStep s_companion{"companion", "X Z", &BringCompanion};

}  // namespace
}  // namespace game
