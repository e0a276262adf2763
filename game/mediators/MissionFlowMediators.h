#pragma once
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "game/common/INeedInitialize.h"
#include "game/mediators/AbstractPopupViewMediator.h"
#include "game/mediators/ViewNavigationTrackingMediator.h"

// The windows around a mission. Most of these only let them be shown; other code fills them.

namespace game {

struct ActivityAcceptancePopupViewModel;
struct ChallengeCutsceneScreenModel;
struct CinematicFadePopupModel;
struct CountdownPopupViewModel;
struct EmptyScreenViewModel;
struct FailPopupViewModel;
struct MissionPassedPopupViewModel;
struct MissionTasksPopupViewModel;
struct RespawnViewModel;

class ActivityAcceptancePopupViewMediator final : public AbstractPopupViewMediator<ActivityAcceptancePopupViewModel> {
public:
    using AbstractPopupViewMediator::AbstractPopupViewMediator;
};
class CountdownPopupViewMediator final : public AbstractPopupViewMediator<CountdownPopupViewModel> {
public:
    using AbstractPopupViewMediator::AbstractPopupViewMediator;
};

class ChallengeCutsceneScreenMediator final : public AlsoImplements<ViewNavigationTrackingMediator, IInitializable> {
public:
    ChallengeCutsceneScreenMediator(IWindowProvider* windowProvider, IViewNavigationTrackingService* tracking)
        : AlsoImplements(tracking), _windowProvider(windowProvider) {}
    void Initialize() override;
    void Enable() override;

private:
    IWindowProvider* _windowProvider;
    ChallengeCutsceneScreenModel* _viewModel = nullptr;
};

class CinematicFadePopupMediator final : public AlsoImplements<ViewNavigationTrackingMediator, IInitializable> {
public:
    CinematicFadePopupMediator(IWindowProvider* windowProvider, IViewNavigationTrackingService* tracking)
        : AlsoImplements(tracking), _windowProvider(windowProvider) {}
    void Initialize() override;
    void Enable() override {}  // it doesn't count as a window the player visits

private:
    IWindowProvider* _windowProvider;
};

class EmptyScreenMediator final : public AlsoImplements<ViewNavigationTrackingMediator, INeedInitialize, IDisposable> {
public:
    EmptyScreenMediator(IWindowProvider* windowProvider, IViewNavigationTrackingService* tracking)
        : AlsoImplements(tracking), _windowProvider(windowProvider) {}
    void Initialize() override;
    void Enable() override;
    void Dispose() override {}

private:
    IWindowProvider* _windowProvider;
    EmptyScreenViewModel* _viewModel = nullptr;
};

class RespawnViewMediator final : public AlsoImplements<ViewNavigationTrackingMediator, INeedInitialize> {
public:
    RespawnViewMediator(IWindowProvider* windowProvider, IViewNavigationTrackingService* tracking)
        : AlsoImplements(tracking), _windowProvider(windowProvider) {}
    void Initialize() override;
    void Enable() override;

private:
    IWindowProvider* _windowProvider;
    RespawnViewModel* _viewModel = nullptr;
};

/// Creates a popup that other code shows and hides.
template <class T> class PassivePopupViewMediator : public Implements<IViewMediator, IInitializable> {
public:
    explicit PassivePopupViewMediator(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    void Initialize() override { _viewModel = _windowProvider->GetPopup<T>(true); }
    void Enable() override {}
    void Disable() override {}

private:
    IWindowProvider* _windowProvider;
    T* _viewModel = nullptr;
};
class FailPopupViewMediator final : public PassivePopupViewMediator<FailPopupViewModel> {
public:
    using PassivePopupViewMediator::PassivePopupViewMediator;
};
class MissionPassedPopupViewMediator final : public PassivePopupViewMediator<MissionPassedPopupViewModel> {
public:
    using PassivePopupViewMediator::PassivePopupViewMediator;
};

/// Shows the list of tasks, but only while there is something to do.
class MissionTasksPopupViewMediator final : public AlsoImplements<ViewMediator, IInitializable> {
public:
    explicit MissionTasksPopupViewMediator(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    void Initialize() override;
    void Enable() override;
    void Disable() override {}

private:
    IWindowProvider* _windowProvider;
    MissionTasksPopupViewModel* _viewModel = nullptr;
    Subscription _tasks;
};

}  // namespace game
