#pragma once
#include <memory>
#include <utility>
#include <vector>

#include "game/common/StateMachine.h"
#include "game/units/movement/states/IMovementStateMachine.h"

namespace game {

/// A unit's state machine, which owns its states.
class ThirdPersonMovementStateMachine final : public IMovementStateMachine, public IDisposable {
public:
    IBaseState* CurrentState() const override { return _machine.ActiveState(); }
    void AddTransition(IBaseState* from, std::shared_ptr<ITransition> transition) override {
        _machine.AddTransition(from, std::move(transition));
    }
    void AddAnyTransition(std::shared_ptr<ITransition> transition) override {
        _machine.AddAnyTransition(std::move(transition));
    }
    void OnUpdate(float deltaTime) override { _machine.OnUpdate(deltaTime); }
    void OnFixedUpdate(float fixedDeltaTime) override { _machine.OnFixedUpdate(fixedDeltaTime); }
    void SetState(IBaseState* state) override { _machine.SetState(state); }
    void Dispose() override { _machine.Dispose(); }

    template <class T> T* Keep(std::shared_ptr<T> state) {
        T* kept = state.get();
        _states.push_back(std::move(state));
        return kept;
    }

private:
    std::vector<std::shared_ptr<IBaseState>> _states;
    StateMachine _machine;
};

}  // namespace game
