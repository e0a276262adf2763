#pragma once
#include <functional>
#include <memory>
#include <utility>

#include "game/common/IStateMachine.h"

namespace game {

/// Leads to a state as soon as its condition is true.
class Transition final : public ITransition {
public:
    Transition(IBaseState* to, std::function<bool()> isActive) : _to(to), _isActive(std::move(isActive)) {}
    bool IsActive() const override { return _isActive(); }
    IBaseState* To() const override { return _to; }

private:
    IBaseState* _to;
    std::function<bool()> _isActive;
};

/// For machines that list their transitions one per line.
class TransitionRules {
public:
    explicit TransitionRules(IStateMachine& machine) : _machine(machine) {}
    void FromAny(IBaseState* to, std::function<bool()> isActive) const {
        _machine.AddAnyTransition(std::make_shared<Transition>(to, std::move(isActive)));
    }
    void From(IBaseState* state, IBaseState* to, std::function<bool()> isActive) const {
        _machine.AddTransition(state, std::make_shared<Transition>(to, std::move(isActive)));
    }

private:
    IStateMachine& _machine;
};

}  // namespace game
