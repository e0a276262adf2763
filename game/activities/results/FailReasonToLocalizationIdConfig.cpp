#include "game/activities/results/FailReasonToLocalizationIdConfig.h"

#include "engine/base/Errors.h"
#include "engine/base/Format.h"

namespace game {

DESCRIBE(FailReasonToLocalizationIdConfig, ReasonLocalizationSet)

LocalizationId FailReasonToLocalizationIdConfig::GetLocalizationId(FailMissionStageReason reason) const {
    if (const LocalizationId* id = ReasonLocalizationSet.Find(reason)) return *id;
    throw KeyNotFoundError(Format("Can't find localization for reason {0}", NameOf(reason)));
}

}  // namespace game
