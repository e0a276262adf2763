#include "game/Settings/FailReasonToLocalizationIdConfig.h"

namespace game {

DESCRIBE(FailReasonToLocalizationIdConfig, ReasonLocalizationSet)

}  // namespace game
