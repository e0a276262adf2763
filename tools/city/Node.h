#pragma once
#include <string>
#include <vector>

#include "engine/base/Vector.h"

namespace city {
using namespace engine;

/// An object of the scene to be written.
struct Node {
    std::string Name{};
    std::string Template{};
    std::string Layer{}, Tag{};
    Vector3 Position{0};
    float Yaw = 0;  // degrees
    Vector3 Scale{1};
    bool IsActive = true;
    std::vector<std::string> Components{};  // as JSON
    std::vector<Node> Children{};
};
std::string WriteScene(const std::vector<Node>& roots);

}  // namespace city
