#include "game/units/movement/ThirdPersonMovement.h"

#include "engine/base/TypeName.h"
#include "game/units/IUnit.h"
#include "game/units/movement/states/IMovementStateMachine.h"

namespace game {

DESCRIBE_DERIVED(ThirdPersonMovement, AbstractUniversalMovement)

std::optional<std::string> ThirdPersonMovement::CurrentMoveTactic() const {
    const IBaseState* state = StateMachine() == nullptr ? nullptr : StateMachine()->CurrentState();
    return state == nullptr ? std::nullopt : std::optional(ShortNameOf(typeid(*state)));
}

void ThirdPersonMovement::OnCreated() {
    AbstractUniversalMovement::OnCreated();
    // The machine keeps the state, and leaves it again when the unit is back.
    Unit()->OnSetActiveState().Add({this, [this](bool isActive) {
                                        IBaseState* state =
                                            StateMachine() == nullptr ? nullptr : StateMachine()->CurrentState();
                                        if (!isActive && state != nullptr) state->Exit();
                                    }});
}

}  // namespace game
