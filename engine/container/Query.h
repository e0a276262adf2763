#pragma once
#include <string>
#include <string_view>

namespace engine {

class IObjectResolver;

/// Answers `print NAME ARGUMENT` of a script with one JSON value:  static const Query wallet{"wallet",
/// &DescribeWallet};
struct Query {
    Query(std::string_view name, std::string (*answer)(IObjectResolver& game, std::string_view argument));
};

}  // namespace engine
