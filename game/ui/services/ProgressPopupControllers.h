#pragma once
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"
#include "game/ui/services/IProgressBarPopupController.h"

namespace game {

struct CounterPopupViewModel;
struct IWindowProvider;
struct ProgressBarPopupViewModel;

/// Of what the player has to fill up. There is one bar: who shows it last has it.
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

/// Shows the player how much he has done of what is to be counted.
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
