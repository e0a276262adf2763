#pragma once
#include <string_view>

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

/// Finds an object of the scene by its path, even an inactive one.
Transform& YardNode(std::string_view path);

}  // namespace game
