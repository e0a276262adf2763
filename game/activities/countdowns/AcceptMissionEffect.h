#pragma once
#include "game/common/pools/AbstractPoolableElement.h"

namespace game {

/// The effect around a player who accepts a mission.
class AcceptMissionEffect : public AbstractPoolableElement {
    DESCRIBED(AcceptMissionEffect)
};

}  // namespace game
