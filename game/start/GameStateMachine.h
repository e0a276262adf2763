/*
 * Moves the program's start from one state to the next. Entering a state leaves the current one,
 * fetches the new one from the container through the factory, records it and then calls its Enter,
 * with a payload if it takes one. The machine never deletes a state.
 */
#pragma once
#include "engine/container/Implements.h"
#include "engine/container/ObjectResolver.h"

namespace game {
using namespace engine;

struct IExitableState {
    virtual ~IExitableState() = default;
    virtual void Exit() = 0;
};
struct IState : Extends<IExitableState> {
    virtual void Enter() = 0;
};
template <class TPayload> struct IPayloadState : Extends<IExitableState> {
    virtual void Enter(TPayload payload) = 0;
};

/// Gives access to the states, which belong to the container.
struct IGameStatesFactory {
    virtual ~IGameStatesFactory() = default;
    // A template can't be virtual, so the virtual part is Resolver(), and this method builds on
    // it.
    template <class TState> TState* GetState() { return Resolver().template Resolve<TState>(); }
    virtual IObjectResolver& Resolver() = 0;
};
class GameStatesFactory final : public Implements<IGameStatesFactory> {
public:
    explicit GameStatesFactory(IObjectResolver* objectResolver) : _objectResolver(objectResolver) {}
    IObjectResolver& Resolver() override { return *_objectResolver; }

private:
    IObjectResolver* _objectResolver;
};

/// Holds the current state of the program's start. Each state chooses its successor, sometimes while still being
/// entered.
class GameStateMachine final : public Implements<> {
public:
    explicit GameStateMachine(IGameStatesFactory* factory) : _factory(factory) {}
    template <class TState> void Enter() { Change<TState>()->Enter(); }
    template <class TState, class TPayload> void Enter(TPayload payload) {
        Change<TState>()->Enter(std::move(payload));
    }
    IExitableState* ActiveState() const { return _activeState; }

private:
    template <class TState> TState* Change() {
        if (_activeState != nullptr) _activeState->Exit();
        TState* state = _factory->GetState<TState>();
        // Recorded before Enter is called: a state that moves on while being entered must find
        // itself here, so that its own Exit runs and not its predecessor's a second time.
        _activeState = state;
        return state;
    }
    IGameStatesFactory* _factory;
    IExitableState* _activeState = nullptr;  // none before the first one
};

class AbstractGameState : public Implements<IState> {
public:
    explicit AbstractGameState(GameStateMachine* stateMachine) : stateMachine(stateMachine) {}

protected:
    GameStateMachine* stateMachine;
};

}  // namespace game
