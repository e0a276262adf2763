#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "game/GameServices/Mission/MissionResponse.h"
#include "game/Velmora/Common/Metagame/Core/Ids.h"

namespace game {
using namespace engine;

struct FailReasonToLocalizationIdConfig {
    LocalizationId GetLocalizationId(FailMissionStageReason reason) const;

    OrderedMap<FailMissionStageReason, LocalizationId> ReasonLocalizationSet;

    DESCRIBED(FailReasonToLocalizationIdConfig)
};

}  // namespace game
