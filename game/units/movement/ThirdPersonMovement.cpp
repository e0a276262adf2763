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
    // The machine leaves the state and rests in the empty one, from where it finds the right one when the unit is back.
    Unit()->OnSetActiveState().Add({this, [this](bool isActive) {
                                        if (!isActive && StateMachine() != nullptr) StateMachine()->OnUpdate(0);
                                    }});
}

}  // namespace game
