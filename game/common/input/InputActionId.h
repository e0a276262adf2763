#pragma once
#include "engine/base/TextId.h"

namespace game {
using namespace engine;

/// Names one of the player's actions, for buttons on the screen and for keys.
struct InputActionId : EntityId<InputActionId> {
    using EntityId::EntityId;
    static const InputActionId EnableCursor, OpenShop, Back, Brake, LeaveVehicle, Submit, Attack, Crouch, Left, Right,
        AcceptActivity, OpenMap, CheatMenu, NextHero;
};
inline const InputActionId InputActionId::EnableCursor{"EnableCursor"};
inline const InputActionId InputActionId::OpenShop{"OpenShop"};
inline const InputActionId InputActionId::Back{"Back"};
inline const InputActionId InputActionId::Brake{"Brake"};
inline const InputActionId InputActionId::LeaveVehicle{"LeaveVehicle"};
inline const InputActionId InputActionId::Submit{"Submit"};
inline const InputActionId InputActionId::Attack{"Attack"};
inline const InputActionId InputActionId::Crouch{"Crouch"};
inline const InputActionId InputActionId::Left{"Left"};
inline const InputActionId InputActionId::Right{"Right"};
inline const InputActionId InputActionId::AcceptActivity{"AcceptActivity"};
inline const InputActionId InputActionId::OpenMap{"OpenMap"};
inline const InputActionId InputActionId::CheatMenu{"CheatMenu"};
inline const InputActionId InputActionId::NextHero{"NextHero"};

}  // namespace game
