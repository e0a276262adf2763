#pragma once
#include "game/common/pools/AbstractPoolableElement.h"

namespace game {

/// The effect that rises round a player who takes a mission.
class AcceptMissionEffect : public AbstractPoolableElement {
    DESCRIBED(AcceptMissionEffect)
};

}  // namespace game
