#pragma once
#include <string>
#include <typeindex>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "game/common/IStateMachine.h"

namespace game {

/// Each update takes the first transition whose condition is true: those from any state come before those of the active
/// state's class. The machine's creator owns the states.
class StateMachine final : public IStateMachine, public IDisposable {
public:
    StateMachine() = default;
    StateMachine(const StateMachine&) = delete;
    StateMachine& operator=(const StateMachine&) = delete;

    IBaseState* ActiveState() const { return _activeState; }
    void AddTransition(IBaseState* from, std::shared_ptr<ITransition> transition) override;  // for its whole class
    void AddAnyTransition(std::shared_ptr<ITransition> transition) override;
    void OnUpdate(float deltaTime) override;
    void OnFixedUpdate(float fixedDeltaTime) override;
    void SetState(IBaseState* state) override;
    /// Disposes the states that transitions lead to, once per transition.
    void Dispose() override;
    std::string ToString() const;

private:
    using Transitions = std::vector<std::shared_ptr<ITransition>>;
    static IBaseState* FindTarget(const Transitions& transitions);

    IBaseState* _activeState = nullptr;
    const Transitions* _activeTransitions = &s_none;
    Transitions _anyTransitions;
    OrderedMap<std::type_index, std::unique_ptr<Transitions>> _transitions;
    static const Transitions s_none;
};

}  // namespace game
