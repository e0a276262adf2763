#pragma once
#include <string>
#include <string_view>

#include "engine/base/JsonWriter.h"

namespace engine {

class IObjectResolver;

/// Answers `print NAME ARGUMENT` of a play script with one JSON value. Defined beside the feature it describes:
///   static const Query wallet{"wallet", "what the player owns", &DescribeWallet};
/// The answer is a described record, or anything else that can be written as JSON. A text must already be JSON.
struct Query {
    template <class Answerer> Query(std::string_view name, std::string_view help, Answerer answer) {
        Keep(name, help, +answer);
    }

    static std::string Describe();  // all queries, one per line

    /// "NAME ARGUMENT" or, for one member of the answer, "NAME.MEMBER ARGUMENT". Returns one line of JSON; throws for
    /// an unknown query.
    static std::string Ask(std::string_view question);
    /// The container that answers come from; until it is set, they get an empty one.
    static void SetGame(IObjectResolver* game);
    static IObjectResolver& Game();  // for steps of play scripts, and tests of the whole game

private:
    using Any = void (*)();
    using Caller = std::string (*)(Any answer, IObjectResolver& game, std::string_view argument);
    static void Keep(std::string_view name, std::string_view help, Any answer, Caller call);
    template <class Answer> static void Keep(std::string_view name, std::string_view help,
                                             Answer (*answer)(IObjectResolver&, std::string_view)) {
        Keep(name, help, reinterpret_cast<Any>(answer), [](Any any, IObjectResolver& game, std::string_view argument) {
            const auto ask = reinterpret_cast<Answer (*)(IObjectResolver&, std::string_view)>(any);
            if constexpr (std::is_same_v<Answer, std::string>) {
                return ask(game, argument);
            } else {
                return WriteJson(ask(game, argument));
            }
        });
    }
};

}  // namespace engine
