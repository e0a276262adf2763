#pragma once
#include "engine/base/Lifetime.h"

namespace engine {

class Animator;
struct AnimatorState;

class StateBehaviour : public Lifetime {  // one copy per animator; the next state's enter comes before the old one's exit
public:
    virtual ~StateBehaviour() = default;
    virtual void OnStateEntered(Animator&, const AnimatorState&) {}
    virtual void OnStateUpdated(Animator&, const AnimatorState&) {}
    virtual void OnStateLeft(Animator&, const AnimatorState&) {}
};

}  // namespace engine
