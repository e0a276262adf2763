#pragma once
#include <string>
#include <vector>

#include "engine/container/EntryPoints.h"
#include "game/common/input/ButtonState.h"
#include "game/mediators/AbstractPopupViewMediator.h"
#include "game/mediators/ViewMediator.h"

// Windows of particular kinds of challenges.

namespace game {

class IConfigProviderService;
class IInputService;
struct MiniLeaderboardPopupViewModel;
struct QuickTimeEventsPopupViewModel;
struct ShootingRangeResultPopupViewModel;

class MiniLeaderboardPopupViewMediator final : public AbstractPopupViewMediator<MiniLeaderboardPopupViewModel> {
public:
    using AbstractPopupViewMediator::AbstractPopupViewMediator;
};

/// Shows the popup of quick-time events, which fill it themselves.
class QuickTimeEventsPopupViewMediator final : public Implements<IViewMediator, IInitializable> {
public:
    explicit QuickTimeEventsPopupViewMediator(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    void Initialize() override;
    void Enable() override {}
    void Disable() override {}

private:
    IWindowProvider* _windowProvider;
};

/// The player's score among made-up rivals.
class ShootingRangeResultPopupViewMediator final : public AlsoImplements<ViewMediator, IInitializable> {
public:
    ShootingRangeResultPopupViewMediator(IWindowProvider* windowProvider, IConfigProviderService* configProvider,
                                         IInputService* inputService);
    void Initialize() override;
    void Enable() override;
    void Disable() override;

private:
    void Fill(int score, std::vector<int> thresholds);
    void OnSubmit(ButtonState state);
    void OnBack(ButtonState state);

    IWindowProvider* _windowProvider;
    const std::vector<std::string>& _nicknames;
    IInputService* _inputService;
    ShootingRangeResultPopupViewModel* _viewModel = nullptr;
    Subscriptions _input;
};

}  // namespace game
