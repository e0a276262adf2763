#include "engine/navigation/NavigationAgent.h"

#include "engine/navigation/Navigation.h"
#include "engine/scene/Transform.h"

namespace engine {

DESCRIBE(NavigationAgent, AgentType)

void NavigationAgent::Warp(Vector3 position) {
    _position = position;
    _isWarped = true;
    _corners.clear();
}

void NavigationAgent::SetDestination(Vector3 position) {
    const NavigationFilter filter{Navigation::Agent(AgentType), ~0u};
    if (Navigation::FindPath(_isWarped ? _position : GetTransform().Position(), position, filter, _corners) ==
        PathState::Invalid)
        _corners.clear();
}

bool NavigationAgent::IsComputing() const { return false; }  // a route takes less than a millisecond

}  // namespace engine
