/*
 * Drives one active state at a time. SetState picks the transition list for the new state's class,
 * OnUpdate evaluates it after the any-state list, and the state that is active afterwards gets the
 * update, so a newly entered state is updated in the same call. Add a class's first transition
 * before entering its state, because the list is picked only on entry.
 */
#include "game/common/StateMachine.h"

#include "engine/base/TypeName.h"

namespace game {

const StateMachine::Transitions StateMachine::s_none;

void StateMachine::AddTransition(IBaseState* from, std::shared_ptr<ITransition> transition) {
    auto& transitions = _transitions[typeid(*from)];
    // The list lives on the heap so that _activeTransitions stays valid when the map grows.
    if (transitions == nullptr) transitions = std::make_unique<Transitions>();
    transitions->push_back(std::move(transition));
}

void StateMachine::AddAnyTransition(std::shared_ptr<ITransition> transition) {
    _anyTransitions.push_back(std::move(transition));
}

IBaseState* StateMachine::FindTarget(const Transitions& transitions) {
    for (std::size_t i = 0; i < transitions.size(); ++i) {
        if (transitions[i]->IsActive()) return transitions[i]->To();
    }
    return nullptr;
}

void StateMachine::OnUpdate(float deltaTime) {
    IBaseState* target = FindTarget(_anyTransitions);
    if (target == nullptr) target = FindTarget(*_activeTransitions);
    if (target != nullptr) SetState(target);
    if (_activeState != nullptr) _activeState->OnUpdate(deltaTime);
}

void StateMachine::OnFixedUpdate(float fixedDeltaTime) {
    if (_activeState != nullptr) _activeState->OnFixedUpdate(fixedDeltaTime);
}

void StateMachine::SetState(IBaseState* state) {
    if (state == _activeState) return;
    if (_activeState != nullptr) _activeState->Exit();
    auto* transitions = _transitions.Find(typeid(*state));
    _activeTransitions = transitions == nullptr ? &s_none : transitions->get();
    // Both fields are set before Enter, so a state that calls SetState from there finds the
    // machine already switched.
    _activeState = state;
    state->Enter();
}

void StateMachine::Dispose() {
    for (auto& transition : _anyTransitions) transition->To()->Dispose();
    for (auto& [from, transitions] : _transitions.Items()) {
        for (auto& transition : *transitions) transition->To()->Dispose();
    }
}

std::string StateMachine::ToString() const {
    return _activeState == nullptr ? "active state not found" : ShortNameOf(typeid(*_activeState));
}

}  // namespace game
