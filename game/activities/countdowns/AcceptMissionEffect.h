#pragma once
#include "game/common/pools/AbstractPoolableElement.h"

namespace game {

/// What rises round a player who takes a mission.
class AcceptMissionEffect : public AbstractPoolableElement {
    DESCRIBED(AcceptMissionEffect)
};

}  // namespace game
