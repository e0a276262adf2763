#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

/// Finds routes for its object and never moves it.
class NavigationAgent : public Component {
public:
    std::string AgentType = "Navigation";

    void Warp(Vector3 position);  // where the next route starts
    void SetDestination(Vector3 position);
    bool IsComputing() const;
    const std::vector<Vector3>& Corners() const { return _corners; }  // empty: there is no way

private:
    Vector3 _position{0};
    bool _isWarped = false;  // else it starts at its object
    std::vector<Vector3> _corners;

    DESCRIBED(NavigationAgent)
};

}  // namespace engine
