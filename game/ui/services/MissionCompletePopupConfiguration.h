#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/metagame/core/GameplayActivityType.h"

namespace game {
using namespace engine;

/// Timing of the popup for a completed activity, in seconds.
struct MissionStatusPopupConfig {
    float ShowDuration = 0;
    float HideDuration = 0;  // the cash counts up during this time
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
