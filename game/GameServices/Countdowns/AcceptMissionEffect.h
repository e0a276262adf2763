#pragma once
#include "game/Utility/Pool/AbstractPoolableElement.h"

namespace game {

/// What rises round a player who takes a mission.
class AcceptMissionEffect : public AbstractPoolableElement {
    DESCRIBED(AcceptMissionEffect)
};

}  // namespace game
