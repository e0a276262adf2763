#pragma once
#include <optional>
#include <string>

#include "game/metagame/core/GameplayActivityType.h"

namespace game {
using namespace engine;

struct ProgressBarPopupConfig;

class IProgressBarPopupController {
public:
    virtual ~IProgressBarPopupController() = default;
    virtual std::optional<GameplayActivityType> ShownFor() const = 0;  // empty: it is hidden
    virtual void Show(const ProgressBarPopupConfig& config, GameplayActivityType activityType) = 0;
    virtual void Hide() = 0;
    virtual void SetProgress(float progressValue) = 0;  // 0 to 1
    virtual void SetProgressText(const std::string& progressText) = 0;
    virtual void EnableClock(bool enable) = 0;
};
class ICounterPopupController {
public:
    virtual ~ICounterPopupController() = default;
    virtual void Show(GameplayActivityType activityType) = 0;
    virtual void Hide() = 0;
    virtual void SetCounterText(const std::string& counterText) = 0;
};

}  // namespace game
