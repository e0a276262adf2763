#pragma once
#include <string>
#include <vector>

#include "engine/animation/StateBehaviour.h"
#include "engine/base/Event.h"

namespace game {
using namespace engine;

class AnimatorStateInfoSet;

/// A behaviour that reports which tagged state is running.
class AnimatorTagBase : public StateBehaviour {
public:
    using OnStateTrigger = Event<const std::vector<std::string>&>;  // the tags

    virtual void AddStateInfoListener(AnimatorStateInfoSet* set);
    virtual void RemoveStateInfoListener(AnimatorStateInfoSet* set);
    virtual void OnStateEnterEvent(const std::vector<std::string>& tags) { _onStateEnter(tags); }
    virtual void OnStateExitEvent(const std::vector<std::string>& tags) { _onStateExit(tags); }

    OnStateTrigger& onStateEnter() { return _onStateEnter; }
    OnStateTrigger& onStateExit() { return _onStateExit; }

    std::vector<AnimatorStateInfoSet*> StateInfos;  // each removes itself before it is destroyed

private:
    OnStateTrigger _onStateEnter, _onStateExit;
};

}  // namespace game
