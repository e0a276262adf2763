// A person in the yard turns to the hero and shows where a skill would look for him.
#include <algorithm>
#include <string>

#include "engine/base/Errors.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "engine/render/DebugDraw.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "game/cheats/tools/RotateTest.h"
#include "game/cheats/tools/SearchVolumeGizmo.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/units/IUnit.h"
#include "game/units/UnitPreset.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/skills/search/SearchUnitConfig.h"
#include "game/units/stats/IUnitStats.h"

namespace game {
namespace {

// Attaches a helper object to a person in the yard, to turn that person to the hero and draw a
// search area. The first argument picks the first living one whose preset has this id, and the
// second names the search config to load. A separate query counts the debugging lines, so that a
// script can check the drawing.
Task<> Scout(ScriptArguments arguments) {
    IObjectResolver& game = Query::Game();
    IUnit* hero = game.Resolve<IPlayerProvider>()->Player();
    const auto& people = game.Resolve<INpcProvider>()->AliveNpcUnits();
    const auto scout = std::ranges::find_if(
        people, [&](const IUnit* unit) { return unit->Stats()->Preset()->id == arguments.Text(0); });
    if (scout == people.end()) throw InvalidOperationError("There is no " + arguments.Text(0) + " here");
    // Created inactive, so that its components don't start before Construct has run and their
    // fields are set. SetActive therefore has to stay last.
    SceneObject* post = SceneObject::Create("Scout", (*scout)->Body()->Transform(), false);
    auto* search = post->Add<SearchVolumeGizmo>();
    search->Construct(game.Resolve<IConfigProviderService>());
    search->searchConfig = Assets::Load<SearchUnitConfig>(arguments.Text(1));
    search->unitTarget = hero;
    // This is the hero's position at this moment; it isn't updated here if he moves on.
    post->Add<rotateTest>()->dir = hero->Body()->Position();
    post->SetActive(true);
    co_return;
}
const ScriptStep s_scout{"yardScout", "PRESET SEARCH",
                         "a person turns to the hero, and the area that this kind of search covers is drawn", &Scout};
const Query s_lines{"yardLines", "how many debugging lines are drawn",
                    [](IObjectResolver&, std::string_view) { return std::to_string(DebugDraw::LineCount()); }};

}  // namespace
}  // namespace game
