#pragma once
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/Lifetime.h"

namespace engine {

class Animator;
struct AnimatorState;

class StateBehaviour
    : public Lifetime {  // one copy per animator; the next state's enter comes before the old one's exit
public:
    virtual ~StateBehaviour() = default;
    virtual void OnStateEntered(Animator&, const AnimatorState&) {}
    virtual void OnStateUpdated(Animator&, const AnimatorState&) {}  // each evaluation, also that of the entry
    virtual void OnStateLeft(Animator&, const AnimatorState&) {}
};

/// Lets controllers name a behaviour:  static const StateBehaviourKind tags{"tags", &MakeAnimatorTag};
/// `words` are what follows on the line; an Error thrown by `make` gets file and line added.
struct StateBehaviourKind {
    using Make = std::unique_ptr<StateBehaviour> (*)(std::span<const std::string> words);
    StateBehaviourKind(std::string_view word, Make make);
    static Make Find(std::string_view word);  // nullptr: none
};

}  // namespace engine
