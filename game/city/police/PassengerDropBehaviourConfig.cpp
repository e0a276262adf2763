#include "game/city/police/PassengerDropBehaviourConfig.h"

namespace game {

DESCRIBE(PassengerDropBehaviourConfig, defaultLeaveDistance)

}  // namespace game
