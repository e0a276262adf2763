#pragma once
#include <string>
#include <vector>

#include "engine/animation/HumanBone.h"
#include "engine/animation/StateBehaviour.h"

namespace game {
using namespace engine;

/// Switches to a random one of several states:  random Idle IdleScratch IdleLook (the first name, followed by "Id", is
/// the parameter that receives the choice; the rest are the states).
class AnimatorRandomStateMachineBehaviour final : public StateBehaviour {
public:
    explicit AnimatorRandomStateMachineBehaviour(std::string triggerName, std::vector<int> states)
        : _triggerName(std::move(triggerName)), _statesNames(std::move(states)) {}
    void OnStateEntered(Animator& animator, const AnimatorState& state) override;

private:
    std::string _triggerName;
    std::vector<int> _statesNames;
};

/// Shows or hides something on a bone while the state lasts:  attachment RightHand Phone on
class GameObjectEnableStateMachineBehaviour final : public StateBehaviour {
public:
    GameObjectEnableStateMachineBehaviour(HumanBone targetBone, std::string gameObjectName, bool enable)
        : _gameObjectName(std::move(gameObjectName)), _targetBone(targetBone), _enable(enable) {}
    void OnStateEntered(Animator& animator, const AnimatorState&) override { Set(animator, _enable); }
    void OnStateLeft(Animator& animator, const AnimatorState&) override { Set(animator, !_enable); }

private:
    void Set(Animator& animator, bool on) const;
    std::string _gameObjectName;
    HumanBone _targetBone;
    bool _enable;
};

}  // namespace game
