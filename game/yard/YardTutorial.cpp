// Lets play scripts try out each condition and action of tutorials.
#include <memory>
#include <string>

#include "engine/base/JsonReader.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "game/activities/tutorial/TutorialConfiguration.h"

namespace game {
namespace {

std::shared_ptr<ITutorialCondition> s_condition;

Task<> Ask(ScriptArguments arguments) {
    ReadJson(arguments.Record(), "yardCondition", s_condition);
    co_return;
}
const ScriptStep s_ask{
    "yardCondition", "KIND [FIELD=VALUE]…",
    "sets the condition that the query yardCondition checks: CharacterLevelCondition Character=Bruno Level=1", &Ask};

bool Answer(IObjectResolver& game, std::string_view) { return s_condition != nullptr && s_condition->Check(game); }
const Query s_answer{"yardCondition", "whether the condition of a tutorial holds now", &Answer};

Task<> Act(ScriptArguments arguments) {
    std::shared_ptr<ITutorialAction> action;
    ReadJson(arguments.Record(), "yardAction", action);
    action->Execute(Query::Game());
    co_return;
}
const ScriptStep s_act{"yardAction", "KIND [FIELD=VALUE]…",
                       "runs an action that tutorials use: StopAnimationAction targetObjectTag=Walk", &Act};

}  // namespace
}  // namespace game
