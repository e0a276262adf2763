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
    // When the unit is switched off, this takes the machine to its empty state, from which it finds the right one
    // later.
    Unit()->OnSetActiveState().Add({this, [this](bool isActive) {
                                        if (!isActive && StateMachine() != nullptr) StateMachine()->OnUpdate(0);
                                    }});
}

}  // namespace game
