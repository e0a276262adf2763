#include "game/Features/Police/PassengerDropBehaviourConfig.h"

namespace game {

DESCRIBE(PassengerDropBehaviourConfig, defaultLeaveDistance)

}  // namespace game
