#pragma once
#include <string_view>

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

/// A thing of the scene by its path, also one that is off.
Transform& YardNode(std::string_view path);

}  // namespace game
