#pragma once
#include "engine/base/Color.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "engine/ui/Sprite.h"
#include "game/common/Ids.h"
#include "game/metagame/core/GameplayActivityType.h"

namespace game {
using namespace engine;

/// How the progress bar looks for one kind of activity.
struct ProgressBarPopupConfig {
    Sprite icon;
    Color color;  // of the icon
    Color barColor1;
    Color barColor2;
    LocalizationId headerText;

    DESCRIBED(ProgressBarPopupConfig)
};
class IProgressBarPopupConfig {
public:
    virtual ~IProgressBarPopupConfig() = default;
    virtual const ProgressBarPopupConfig& Get(GameplayActivityType activityType) const = 0;
};
struct ProgressBarPopupConfiguration : IProgressBarPopupConfig {
    using Implemented = InterfaceList<IProgressBarPopupConfig>;
    const ProgressBarPopupConfig& Get(GameplayActivityType activityType) const override;

    OrderedMap<GameplayActivityType, ProgressBarPopupConfig> Configs;

    DESCRIBED(ProgressBarPopupConfiguration)
};

}  // namespace game
