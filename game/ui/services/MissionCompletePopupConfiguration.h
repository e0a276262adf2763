#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/metagame/core/GameplayActivityType.h"

namespace game {
using namespace engine;

/// How long the popup about a completed activity takes; seconds.
struct MissionStatusPopupConfig {
    float ShowDuration = 0;
    float HideDuration = 0;  // the cash counts up meanwhile
    float VisibilityDuration = 0;

    DESCRIBED(MissionStatusPopupConfig)
};
class IMissionCompletePopupConfig {
public:
    virtual ~IMissionCompletePopupConfig() = default;
    virtual const MissionStatusPopupConfig& Get(GameplayActivityType activityType) const = 0;
};
struct MissionCompletePopupConfiguration : IMissionCompletePopupConfig {
    using Implemented = InterfaceList<IMissionCompletePopupConfig>;
    const MissionStatusPopupConfig& Get(GameplayActivityType activityType) const override;

    OrderedMap<GameplayActivityType, MissionStatusPopupConfig> Configs;

    DESCRIBED(MissionCompletePopupConfiguration)
};

}  // namespace game
