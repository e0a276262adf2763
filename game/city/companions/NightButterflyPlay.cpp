// Steps and queries for play scripts about people who can be hired.
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "game/city/companions/INightButterflyService.h"
#include "game/common/grid/ISpawnAreaSegment.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLocalBlackboard.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

// The two numbers have different sources: hired is the service's counter, while riding is counted
// among the active NPCs. With two hired and one of them in a car, the answer is 2 and 1.
struct CompanionsAnswer {
    DESCRIBED(CompanionsAnswer)
    int hired = 0, riding = 0;
};
DESCRIBE(CompanionsAnswer, hired, riding)

CompanionsAnswer DescribeCompanions(IObjectResolver& game, std::string_view) {
    const IUnit* player = game.Resolve<IPlayerProvider>()->Player();
    int riding = 0;
    for (const NpcController* npc : game.Resolve<INpcProvider>()->ActiveNPC().Items()) {
        // The condition counts as 1 or 0. Any active NPC led by the player is included, however he
        // was spawned.
        riding += npc->LocalBlackboard()->Leader.Value() == player && npc->Unit()->State()->InVehicle();
    }
    return {game.Resolve<INightButterflyService>()->HiredAmount().Value(), riding};
}
const Query s_companions{"companions", "who is walking with the hero", &DescribeCompanions};

Task<> BringCompanion(ScriptArguments arguments) {
    const IUnit* player = Query::Game().Resolve<IPlayerProvider>()->Player();
    auto place = std::make_shared<NpcNavmeshSpawnAreaSegment>();
    // The offsets follow the world axes, not the way the hero is facing: arguments 3 and 4 put the
    // centre 5 m from him.
    place->SquareCenter = player->Body()->Position() + Vector3{arguments.Number(0), 0, arguments.Number(1)};
    place->Radius = 2;
    const std::vector<std::shared_ptr<ISpawnAreaSegment>> places{place};
    // Passing true for isCovered allows a place that is in the player's view.
    Query::Game().Resolve<INightButterflyService>()->TrySpawn(places, true);
    // Nothing is awaited here, but this statement is what makes the function a coroutine and so
    // yields its Task.
    co_return;
}
const ScriptStep s_companion{"companion", "X Z", "makes the first companion wait for the hero, X and Z metres from him",
                             &BringCompanion};

}  // namespace
}  // namespace game
