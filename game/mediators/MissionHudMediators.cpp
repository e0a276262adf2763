#include <utility>

#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/mediators/IViewMediator.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/DeliveryProgressViewModel.h"
#include "game/ui/popups/status/StatusPopupViewModels.h"

// Popups that belong to certain kinds of missions.

namespace game {
namespace {

/// Shows how many of the things to be delivered have arrived.
class DeliveryProgressViewMediator final : public Implements<IViewMediator, INeedInitialize> {
public:
    DeliveryProgressViewMediator(SignalBus* signalBus, IWindowProvider* windowProvider)
        : _signalBus(signalBus), _windowProvider(windowProvider) {}
    void Initialize() override {
        _viewModel = _windowProvider->GetPopup<DeliveryProgressViewModel>(true);
        _signalBus->Subscribe<ClearDeliveryProgressSignal>(
            {this, [this](const ClearDeliveryProgressSignal&) { _viewModel->Clear.Execute(); }});
        _viewModel->TryShow().AddListener({this, [this](CompleteAction) { Enable(); }});
        _viewModel->Hide().AddListener({this, [this](CompleteAction) { Disable(); }});
    }
    void Enable() override {
        if (std::exchange(_isEnabled, true)) return;
        _updates = _signalBus->Listen<UpdateDeliveryProgressSignal>({this, &DeliveryProgressViewMediator::OnUpdate});
        _viewModel->Show().Execute(nullptr);
    }
    void Disable() override {
        if (!std::exchange(_isEnabled, false)) return;
        _updates.End();
    }

private:
    void OnUpdate(const UpdateDeliveryProgressSignal& signal) {
        _viewModel->CanShow.SetAndNotify(true);
        _viewModel->MaxItemsCount.SetAndNotify(signal.MaxItemsCount);
        _viewModel->CurrentItemIndex.SetAndNotify(signal.CurrentItemIndex);
    }

    SignalBus* _signalBus;
    IWindowProvider* _windowProvider;
    DeliveryProgressViewModel* _viewModel = nullptr;
    Subscription _updates;
    bool _isEnabled = false;
};

class DefendObjectMissionPopupViewMediator final : public Implements<IViewMediator, INeedInitialize, IDisposable> {
public:
    explicit DefendObjectMissionPopupViewMediator(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    void Initialize() override {
        _viewModel = _windowProvider->GetPopup<DefendObjectMissionPopupViewModel>(true);
        _viewModel->TryShow().AddListener({this, [this](CompleteAction) { Enable(); }});
        _viewModel->Hide().AddListener({this, [this](CompleteAction) { Disable(); }});
        _disposables.Add(_viewModel->DefendMissionActivated.Subscribe(
            {this, [this](bool isActive) { _viewModel->EnablePopup.Execute(isActive); }}));
    }
    void Enable() override {
        if (std::exchange(_isShown, true)) return;
        _viewModel->Show().Execute(nullptr);
        _viewModel->EnablePopup.Execute(_viewModel->DefendMissionActivated.Value());
    }
    void Disable() override { _isShown = false; }
    void Dispose() override { _disposables.Clear(); }

private:
    IWindowProvider* _windowProvider;
    DefendObjectMissionPopupViewModel* _viewModel = nullptr;
    Subscriptions _disposables;
    bool _isShown = false;
};

}  // namespace

BINDING(DeliveryProgressViewMediator) { builder.BindInterfacesTo<DeliveryProgressViewMediator>(); }
BINDING(DefendObjectMissionPopupViewMediator) { builder.BindInterfacesTo<DefendObjectMissionPopupViewMediator>(); }

}  // namespace game
