#pragma once
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/Lifetime.h"

namespace engine {

class Animator;
struct AnimatorState;

class StateBehaviour : public Lifetime {  // one copy per animator; the next state is entered before the old one is left
public:
    virtual ~StateBehaviour() = default;
    virtual void OnStateEntered(Animator&, const AnimatorState&) {}
    virtual void OnStateUpdated(Animator&, const AnimatorState&) {}  // in each evaluation, including the one that
                                                                     // enters the state
    virtual void OnStateLeft(Animator&, const AnimatorState&) {}
};

/// Makes a behaviour available to controllers: static const StateBehaviourKind tags{"tags", &MakeAnimatorTag};
/// `words` are the rest of the line; an Error thrown by `make` gets the file and line added.
struct StateBehaviourKind {
    using Make = std::unique_ptr<StateBehaviour> (*)(std::span<const std::string> words);
    StateBehaviourKind(std::string_view word, Make make);
    static Make Find(std::string_view word);  // nullptr: none
};

}  // namespace engine
