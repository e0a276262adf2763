#pragma once
#include "game/common/pools/AbstractPoolableElement.h"

namespace game {

/// The effect that rises around a player who accepts a mission.
class AcceptMissionEffect : public AbstractPoolableElement {
    DESCRIBED(AcceptMissionEffect)
};

}  // namespace game
