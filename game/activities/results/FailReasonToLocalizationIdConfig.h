#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "game/common/Ids.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

struct FailReasonToLocalizationIdConfig {
    LocalizationId GetLocalizationId(FailMissionStageReason reason) const;

    OrderedMap<FailMissionStageReason, LocalizationId> ReasonLocalizationSet;

    DESCRIBED(FailReasonToLocalizationIdConfig)
};

}  // namespace game
