#pragma once
#include <functional>

#include "game/common/IStateMachine.h"

namespace game {

/// Leads to a state as soon as its condition holds.
class Transition final : public ITransition {
public:
    Transition(IBaseState* to, std::function<bool()> isActive) : _to(to), _isActive(std::move(isActive)) {}
    bool IsActive() const override { return _isActive(); }
    IBaseState* To() const override { return _to; }

private:
    IBaseState* _to;
    std::function<bool()> _isActive;
};

}  // namespace game
