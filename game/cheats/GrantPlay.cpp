// Lets play scripts give the player things.
#include <string>

#include "engine/base/JsonReader.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "game/metagame/core/IContent.h"
#include "game/metagame/money/ICashViewDecorator.h"
#include "game/metagame/services/ICheatService.h"

namespace game {
using namespace engine;
namespace {

/// For example `grant CharacterContent CharacterId=Bruno Level=1`, or `grant SafeCash Amount=500`.
Task<> Grant(ScriptArguments arguments) {
    const std::string kind(arguments.Text(0));
    std::string text = arguments.Record();
    // A kind that doesn't end in "Content" is treated as a resource and wrapped: SafeCash becomes
    // the Resource of a ResourceContent, while CharacterContent is read as it stands.
    if (!kind.ends_with("Content")) text = R"({"$type": "ResourceContent", "Resource": )" + text + "}";
    std::shared_ptr<IContent> content;
    ReadJson(text, "grant", content);
    Query::Game().Resolve<ICheatService>()->ApplyContent(content);
    // Reset follows ApplyContent, so it works on the cash after the grant.
    Query::Game().Resolve<ICashViewDecorator>()->Reset();
    // Nothing is awaited; co_return is what makes this function a coroutine that can return a
    // Task.
    co_return;
}
const ScriptStep s_grant{"grant", "KIND [FIELD=VALUE]…",
                         "gives the player something: CharacterContent CharacterId=Bruno, SafeCash Amount=500", &Grant};

}  // namespace
}  // namespace game
