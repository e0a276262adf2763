/*
 * Describes states, the transitions between them and the machine that runs both. A transition
 * tells through IsActive whether it applies and through To where it leads. Transitions are shared,
 * while states are passed as plain pointers that carry no ownership.
 */
#pragma once
#include <memory>

#include "engine/container/EntryPoints.h"

namespace game {
using namespace engine;

class IBaseState : public IDisposable {
public:
    // Empty, so that a state with nothing to release needn't override it.
    void Dispose() override {}
    virtual void Enter() = 0;
    virtual void Exit() = 0;
    virtual void OnUpdate(float deltaTime) = 0;
    virtual void OnFixedUpdate(float fixedDeltaTime) = 0;
};

class ITransition {
public:
    virtual ~ITransition() = default;
    virtual bool IsActive() const = 0;
    virtual IBaseState* To() const = 0;
};

class IStateMachine {
public:
    virtual ~IStateMachine() = default;
    virtual void AddTransition(IBaseState* from, std::shared_ptr<ITransition> transition) = 0;
    virtual void AddAnyTransition(std::shared_ptr<ITransition> transition) = 0;
    virtual void OnUpdate(float deltaTime) = 0;
    virtual void OnFixedUpdate(float fixedDeltaTime) = 0;
    virtual void SetState(IBaseState* state) = 0;
};

}  // namespace game
