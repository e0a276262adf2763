#pragma once
#include <string>
#include <string_view>

namespace engine {

class IObjectResolver;

/// Answers `print NAME ARGUMENT` of a play script with one JSON value. Stands beside the feature that it tells about:
///   static const Query wallet{"wallet", &DescribeWallet};
struct Query {
    using Answerer = std::string (*)(IObjectResolver& game, std::string_view argument);
    Query(std::string_view name, Answerer answer);

    /// "NAME ARGUMENT" or, for one member of the answer, "NAME.MEMBER ARGUMENT". One line of JSON; an error when nobody
    /// knows the answer.
    static std::string Ask(std::string_view question);
    /// The container that answers come from; until there is one they get an empty one.
    static void SetGame(IObjectResolver* game);
    static IObjectResolver& Game();  // for steps of play scripts, and tests of the whole game
};

}  // namespace engine
