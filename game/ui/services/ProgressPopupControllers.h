#pragma once
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"
#include "game/ui/services/IProgressBarPopupController.h"

namespace game {

struct CounterPopupViewModel;
struct IWindowProvider;
struct ProgressBarPopupViewModel;

/// For things that the player has to fill up. There is only one bar: the last to show it owns it.
class ProgressBarPopupController final : public Implements<IProgressBarPopupController, INeedInitialize> {
public:
    explicit ProgressBarPopupController(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    void Initialize() override;
    std::optional<GameplayActivityType> ShownFor() const override;
    void Show(const ProgressBarPopupConfig& config, GameplayActivityType activityType) override;
    void Hide() override;
    void SetProgress(float progressValue) override;
    void SetProgressText(const std::string& progressText) override;
    void EnableClock(bool enable) override;

private:
    IWindowProvider* _windowProvider;
    ProgressBarPopupViewModel* _progress = nullptr;
};

/// Shows how many of something the player has done.
class CounterPopupController final : public Implements<ICounterPopupController, INeedInitialize> {
public:
    explicit CounterPopupController(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    void Initialize() override;
    void Show(GameplayActivityType activityType) override;
    void Hide() override;
    void SetCounterText(const std::string& counterText) override;

private:
    IWindowProvider* _windowProvider;
    CounterPopupViewModel* _counter = nullptr;
};

}  // namespace game
