// Checks whether a finished mission has left anything behind. In a script: watchTraces, then play a mission and leave
// it, then until traces [] 5.
#include <algorithm>
#include <iterator>
#include <string>
#include <vector>

#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/program/Script.h"
#include "engine/render/Environment.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "game/activities/encounters/IEncountersService.h"
#include "game/activities/freeplay/IFreePlayStatusProvider.h"
#include "game/audio/music/MusicManager.h"
#include "game/city/population/IDynamicObjectsService.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/ui/map/IMapStorage.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/shooting/inventory/IWeaponInventory.h"
#include "game/units/state/IUnitState.h"
#include "game/world/navigation/NavigationOrb.h"

namespace game {
namespace {

std::vector<std::string> s_before;
std::size_t s_signsBefore = 0;

std::size_t SignsOnMap(IObjectResolver& game) { return game.Resolve<IMapStorage>()->Icons().Items().size(); }

/// Treats NPC_Enemy(67)_thug and NPC_Enemy(68)_thug as the same.
std::string WithoutNumber(const std::string& name) {
    const std::size_t from = name.find('('), to = name.find(')');
    return to == std::string::npos || from > to ? name : name.substr(0, from) + name.substr(to + 1);
}

/// Windows that are open but not visible.
std::vector<std::string> HiddenWindows() {
    std::vector<std::string> names;
    for (const SceneObject* root : Scene::Kept().Roots()) {
        for (int i = 0; root->Name() == "Popups" && i < root->GetTransform().ChildCount(); ++i) {
            const SceneObject& window = root->GetTransform().Child(i)->Object();
            const auto* group = window.Get<CanvasGroup>();
            if (window.IsActive() && group != nullptr && group->Alpha <= 0) names.push_back(window.Name());
        }
    }
    return names;
}

/// Everything that missions change, one line each.
std::vector<std::string> Traces(IObjectResolver& game) {
    std::vector<std::string> all;
    auto add = [&all](std::string_view what, std::string_view value) {
        all.push_back(std::string(what) + " " + std::string(value));
    };
    const IUnit& player = *game.Resolve<IPlayerProvider>()->Player();
    IUnitState& state = *player.State();
    const bool isFreePlay = game.Resolve<IFreePlayStatusProvider>()->IsFreePlay();
    for (const UnitAttribute& attribute : state.Attributes()->Attributes()) {
        if (attribute == UnitAttributesUtility::Teleporting) continue;              // ends when he takes a step
        if (attribute == UnitAttributesUtility::InBattle && !isFreePlay) continue;  // while enemies can see him
        add("attribute", attribute.Name());
    }
    auto* weapons = game.Resolve<IWeaponInventoryService>();
    if (!weapons->IsPersistentUsed()) add("weapons", "are lent");
    for (const WeaponId& weapon : weapons->GetObtainedWeapons()) add("weapon", weapon.Text());
    if (!player.IsActive()) add("hero", "inactive");
    if (state.IsDead()) add("hero", "dead");
    if (state.DisableMovementInput()) add("hero", "can't walk");
    if (state.DisableSkillInput()) add("hero", "can't fight");
    if (state.LockLeaveFromVehicle()) add("hero", "can't leave his car");
    add("music", MusicManager::Instance().CurrentTheme());
    if (Environment::OwnFog()) add("fog", "is changed");
    if (Clock::TimeScale() != 1) add("time", "runs differently");
    add("windows", Query::Ask("window"));
    for (const std::string& name : HiddenWindows()) add("hidden", name);
    add("camera", Query::Ask("camera.type"));
    add("sky", Query::Ask("weather.now"));
    add("tornados", Query::Ask("tornados.count"));
    add("people", Query::Ask("npcs.count"));
    for (const Scene* scene : Scene::Loaded()) {
        add("scene", scene->Name());
        for (const SceneObject* root : scene->Roots()) {
            const bool isHiddenInBattle = state.InBattle().Value() && root->Get<NavigationOrb>() != nullptr;
            if (root->IsActive() || isHiddenInBattle) add("object", WithoutNumber(root->Name()));
        }
    }
    std::ranges::sort(all);
    return all;
}

Task<> Watch(ScriptArguments) {
    IObjectResolver& game = Query::Game();
    // Otherwise encounters, passers-by and actors who stay after a scene would count as traces.
    co_await game.Resolve<IEncountersService>()->StopSpawnProcess();
    game.Resolve<IDynamicObjectsService>()->GetGroup(SceneGridUtility::NpcDynamicObjectGroup)->Clear();
    co_await Seconds{0.1f};  // removals are only registered a tick later
    s_before = Traces(game);
    s_signsBefore = SignsOnMap(game);
}
const ScriptStep s_watch{"watchTraces", "", "remembers everything that missions change, for the query traces", &Watch};

std::vector<std::string> Compare(IObjectResolver& game, std::string_view) {
    const std::vector<std::string> now = Traces(game);
    std::vector<std::string> added, gone;
    std::ranges::set_difference(now, s_before, std::back_inserter(added));
    std::ranges::set_difference(s_before, now, std::back_inserter(gone));
    for (const std::string& lost : gone) added.push_back("no " + lost);
    if (SignsOnMap(game) > s_signsBefore) added.emplace_back("signs on the map");  // fewer is what a win may bring
    return added;
}
const Query s_traces{"traces", "what has changed since watchTraces", &Compare};

}  // namespace
}  // namespace game
