#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "game/common/INeedInitialize.h"
#include "game/mediators/ViewNavigationTrackingMediator.h"

namespace game {

class IAssetDatabase;
class IInputService;
class IRoosterFightService;
class SignalBus;
struct IWindowProvider;
struct RoosterFightScreenViewModel;

class RoosterFightScreenViewMediator final
    : public AlsoImplements<ViewNavigationTrackingMediator, INeedInitialize, ITickable> {
public:
    RoosterFightScreenViewMediator(SignalBus* signalBus, IWindowProvider* windowProvider,
                                   IRoosterFightService* roosterFightService, IAssetDatabase* assetDatabase,
                                   IViewNavigationTrackingService* tracking, IInputService* inputService)
        : AlsoImplements(tracking),
          _signalBus(signalBus),
          _windowProvider(windowProvider),
          _roosterFightService(roosterFightService),
          _assetDatabase(assetDatabase),
          _inputService(inputService) {}
    void Initialize() override;
    void Enable() override;
    void Disable() override;
    void Tick() override;

private:
    void ShowRoosters();
    void LeaveFight();

    SignalBus* _signalBus;
    IWindowProvider* _windowProvider;
    IRoosterFightService* _roosterFightService;
    IAssetDatabase* _assetDatabase;
    IInputService* _inputService;
    RoosterFightScreenViewModel* _viewModel = nullptr;
    Subscriptions _disposables;  // to the roosters and the exit button, while it is shown
};

}  // namespace game
