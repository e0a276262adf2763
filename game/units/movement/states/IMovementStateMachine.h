#pragma once
#include "game/common/IStateMachine.h"

namespace game {

class IBaseState;

class IMovementStateMachine : public IStateMachine {
public:
    virtual IBaseState* CurrentState() const = 0;  // nullptr: none yet
};

}  // namespace game
