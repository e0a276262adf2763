
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/mediators/ViewMediator.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/DeliveryProgressViewModel.h"
#include "game/ui/popups/status/StatusPopupViewModels.h"

// Popups that belong to certain kinds of missions.

namespace game {
namespace {

/// Shows how many of the deliveries have arrived.
class DeliveryProgressViewMediator final : public AlsoImplements<ViewMediator, INeedInitialize> {
public:
    DeliveryProgressViewMediator(SignalBus* signalBus, IWindowProvider* windowProvider)
        : _signalBus(signalBus), _windowProvider(windowProvider) {}
    void Initialize() override {
        _viewModel = _windowProvider->GetPopup<DeliveryProgressViewModel>(true);
        _signalBus->Subscribe<ClearDeliveryProgressSignal>(
            {this, [this](const ClearDeliveryProgressSignal&) { _viewModel->Clear.Execute(); }});
        Follow(*_viewModel);
    }
    void Enable() override {
        _updates = _signalBus->Listen<UpdateDeliveryProgressSignal>({this, &DeliveryProgressViewMediator::OnUpdate});
        _viewModel->Show().Execute(nullptr);
    }
    void Disable() override { _updates.End(); }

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
};

class DefendObjectMissionPopupViewMediator final : public AlsoImplements<ViewMediator, INeedInitialize, IDisposable> {
public:
    explicit DefendObjectMissionPopupViewMediator(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    void Initialize() override {
        _viewModel = _windowProvider->GetPopup<DefendObjectMissionPopupViewModel>(true);
        Follow(*_viewModel);
        _disposables.Add(_viewModel->DefendMissionActivated.Subscribe(
            {this, [this](bool isActive) { _viewModel->EnablePopup.Execute(isActive); }}));
    }
    void Enable() override {
        _viewModel->Show().Execute(nullptr);
        _viewModel->EnablePopup.Execute(_viewModel->DefendMissionActivated.Value());
    }
    void Disable() override {}
    void Dispose() override { _disposables.Clear(); }

private:
    IWindowProvider* _windowProvider;
    DefendObjectMissionPopupViewModel* _viewModel = nullptr;
    Subscriptions _disposables;
};

}  // namespace

BINDING(DeliveryProgressViewMediator) { builder.BindInterfacesTo<DeliveryProgressViewMediator>(); }
BINDING(DefendObjectMissionPopupViewMediator) { builder.BindInterfacesTo<DefendObjectMissionPopupViewMediator>(); }

}  // namespace game
