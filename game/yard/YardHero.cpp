// Things that happen to the hero in the yard.
#include <algorithm>
#include <array>
#include <string>

#include "engine/base/Errors.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Templates.h"
#include "game/activities/revival/IReviveCharacterService.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/movement/RopeObject.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

// Searches the scene at each call instead of keeping a pointer, so a hero who was replaced between
// two steps is still found.
IUnit& Hero() {
    const SceneObject* object = Scene::FindByTag("Player");
    if (object == nullptr) throw InvalidOperationError("There is no hero yet");
    return *object->Get<IUnit>();
}

Task<> Throw(ScriptArguments arguments) {
    IRagdoll& ragdoll = *Hero().Animator()->Ragdoll();
    // Comes before the impact, so that the push meets a ragdoll that is already active.
    ragdoll.Activate();
    ragdoll.TakeImpact({arguments.Number(0), arguments.Number(1), arguments.Number(2)});
    co_return;
}
Task<> Die(ScriptArguments) {
    // The result is not looked at: death is requested whether or not the attribute could be
    // applied.
    Hero().State()->Attributes()->TryApply(UnitAttributesUtility::Dying);
    Hero().DeathHandler()->RequestDeath("yard");
    co_return;
}
Task<> Revive(ScriptArguments) {
    Hero().DeathHandler()->Revive(false);
    co_return;
}

std::string s_answer = "None";  // the answer to the last question after a death: Asked, GoesOn, Restarts

/// As in a mission that can be continued: he dies and is asked how to go on.
Task<> DieAndAsk(IObjectResolver* game) {
    auto* activities = game->Resolve<IGlobalActivitiesStorage>();
    activities->SetChallengeState(true);  // or he would be taken home
    // Set before he dies, so a script that asks during the wait reads "Asked" and not the answer
    // to an earlier question.
    s_answer = "Asked";
    UnitUtils::Kill(&Hero());
    // Stops here until the choice is made, which can take many frames. The hero is looked up again
    // afterwards instead of being held across the wait.
    const bool goesOn = co_await game->Resolve<IReviveCharacterService>()->TryRespawnAsync({});
    // Whatever the choice, he is alive at the end. The test avoids a second revival if the service
    // has already brought him back.
    if (Hero().State()->IsDead()) Hero().DeathHandler()->Revive(false);
    // Taken back after the revival, so the challenge still counts as running for as long as he is
    // dead.
    activities->SetChallengeState(false);
    s_answer = goesOn ? "GoesOn" : "Restarts";
}
Task<> AskDead(ScriptArguments) {
    // Not awaited, so the step ends at once and the script can go on to make the choice. It learns
    // the outcome through yardAnswer.
    DieAndAsk(&Query::Game()).Forget();
    co_return;
}
const ScriptStep s_ask{"yardAsk", "", "the hero dies, and is asked how to go on", &AskDead};
// Reads the text and leaves it as it is, so a script can ask repeatedly until "Asked" turns into
// "GoesOn" or "Restarts".
std::string DescribeAnswer(IObjectResolver&, std::string_view) { return JsonText(s_answer); }
const Query s_answerQuery{"yardAnswer", "what the player chose when the dead hero was asked", &DescribeAnswer};

/// Lets down a rope from this place; he slides down it.
Task<> HangOnRope(ScriptArguments arguments) {
    const Vector3 top{arguments.Number(0), arguments.Number(1), arguments.Number(2)};
    // The rope is given a transform to hang from, so a bare object is made to mark the point.
    SceneObject* hook = SceneObject::Create("Hook");
    hook->GetTransform().SetPosition(top);
    auto* rope = Templates::Make("Rope")->Get<RopeObject>();
    // Passes the hook's own height along with the downward direction: a hook at y = 6 passes 6,
    // the distance from there down to y = 0.
    rope->InitializeRope(&hook->GetTransform(), {0, -1, 0}, top.y, 0.5f);
    // He is put at the top before he gets the rope, so that he starts from the hook and not from
    // where he stood.
    UnitUtils::TeleportTo(&Hero(), top, {1, 0, 0, 0});
    Hero().State()->SetRope(rope);
    co_return;
}

const ScriptStep s_rope{"yardRope", "X Y Z", "the hero slides down a rope that hangs from this point", &HangOnRope};
const ScriptStep s_throw{"yardThrow", "X Y Z", "throws the yard's person, with this impulse (N s) on each limb",
                         &Throw};
const ScriptStep s_die{"yardDie", "", "the yard's person dies", &Die};
const ScriptStep s_revive{"yardRevive", "", "the yard's person lives again", &Revive};

}  // namespace
}  // namespace game
