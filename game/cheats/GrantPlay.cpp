// What play scripts give the player.
#include <algorithm>
#include <string>

#include "engine/base/JsonReader.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "game/metagame/core/IContent.h"
#include "game/metagame/money/ICashViewDecorator.h"
#include "game/metagame/services/ICheatService.h"

namespace game {
using namespace engine;
namespace {

/// As `grant CharacterContent CharacterId=Bruno Level=1`, or `grant SafeCash Amount=500`.
Task<> Grant(ScriptArguments arguments) {
    const std::string kind(arguments.Text(0));
    std::string text = R"({"$type": )" + JsonText(kind);
    for (std::size_t i = 1; i < arguments.Count(); ++i) {
        const std::string_view field = arguments.Text(i);
        const std::size_t equals = std::min(field.find('='), field.size() - 1);
        const std::string_view value = field.substr(equals + 1);
        const bool isNumber =
            !value.empty() && std::all_of(value.begin(), value.end(), [](char c) { return c >= '0' && c <= '9'; });
        text += ", " + JsonText(field.substr(0, equals)) + ": " + (isNumber ? std::string(value) : JsonText(value));
    }
    text += "}";
    if (!kind.ends_with("Content")) text = R"({"$type": "ResourceContent", "Resource": )" + text + "}";
    std::shared_ptr<IContent> content;
    ReadJson(text, "grant", content);
    Query::Game().Resolve<ICheatService>()->ApplyContent(content);
    Query::Game().Resolve<ICashViewDecorator>()->Reset();
    co_return;
}
const ScriptStep s_grant{"grant", "KIND [FIELD=VALUE]…",
                         "the player gets it: CharacterContent CharacterId=Bruno, SafeCash Amount=500", &Grant};

}  // namespace
}  // namespace game
