/*
 * Declares the entry point that receives the state machine from the container and only borrows it,
 * which is why Dispose has nothing to release.
 */
#pragma once
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;
class GameStateMachine;
}  // namespace game

namespace game::Infrastructure {

/// Starts the game's state machine.
class Game final : public Implements<IInitializable, IDisposable> {
public:
    explicit Game(GameStateMachine* stateMachine) : StateMachine(*stateMachine) {}
    void Initialize() override;
    void Dispose() override {}

    GameStateMachine& StateMachine;
};

}  // namespace game::Infrastructure
