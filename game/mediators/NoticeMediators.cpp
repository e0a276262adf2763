#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/scene/Transform.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/SignalBus.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/signals/Signals.h"
#include "game/mediators/ViewMediator.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/messages/CombatMessagesViewModel.h"
#include "game/ui/messages/CombatMessagesViewSettings.h"
#include "game/ui/notifications/NoticePopupViewModels.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/ICombatMessagesReceiver.h"

// Things drawn over the world: numbers, words, pointers and colours.

namespace game {
namespace {

class VignettePopupViewMediator final : public Implements<IViewMediator, IInitializable> {
public:
    VignettePopupViewMediator(IWindowProvider* windowProvider, SignalBus* signalBus)
        : _windowProvider(windowProvider), _signalBus(signalBus) {}
    void Initialize() override {
        _viewModel = _windowProvider->GetPopup<VignettePopupViewModel>(true);
        _viewModel->TryShow().AddListener({this, [this](CompleteAction) { Enable(); }});
        _signalBus->Subscribe<ShowVignetteSignal>(
            {this, [this](const ShowVignetteSignal& signal) { _viewModel->Blink.Execute(signal.Config); }});
    }
    void Enable() override { _viewModel->Show().Execute(nullptr); }
    void Disable() override {}

private:
    IWindowProvider* _windowProvider;
    SignalBus* _signalBus;
    VignettePopupViewModel* _viewModel = nullptr;
};

/// Shows banners. Each kind has an authored place and text.
class NotificationPopupViewMediator final : public AlsoImplements<ViewMediator, INeedInitialize> {
public:
    NotificationPopupViewMediator(IConfigProviderService* configProviderService, IWindowProvider* windowProvider)
        : _configProviderService(configProviderService), _windowProvider(windowProvider) {}
    void Initialize() override {
        _viewModel = _windowProvider->GetPopup<NotificationPopupViewModel>(true);
        Follow(*_viewModel);
        _viewModel->Setup.AddListener({this, &NotificationPopupViewMediator::Setup});
    }
    void Enable() override { _viewModel->Show().Execute(nullptr); }
    void Disable() override {}

private:
    void Setup(NotificationPopupPositionType positionType, NotificationTextType textType) {
        const NotificationConfig& config = *_configProviderService->Get<NotificationConfig>();
        _viewModel->Position.SetValue(Find(config.positionConfig, positionType).Position);
        _viewModel->Text.SetValue(Find(config.textConfig, textType).Text.Text());
        _viewModel->ShowNotification.Execute();
    }
    template <class Row, class Kind> static const Row& Find(const std::vector<Row>& rows, Kind type) {
        auto found = std::find_if(rows.begin(), rows.end(), [type](const Row& row) { return row.Type == type; });
        if (found == rows.end()) throw InvalidOperationError("The notifications lack a row for what they should show");
        return *found;
    }

    IConfigProviderService* _configProviderService;
    IWindowProvider* _windowProvider;
    NotificationPopupViewModel* _viewModel = nullptr;
};

/// Numbers fly off people who are hit. Finished labels are reused.
class CombatMessagesViewMediator final : public AlsoImplements<ViewMediator, INeedInitialize> {
public:
    CombatMessagesViewMediator(IWindowProvider* windowProvider, ICombatMessagesReceiver* messagesReceiver,
                               IConfigProviderService* configProviderService)
        : _windowProvider(windowProvider),
          _messagesReceiver(messagesReceiver),
          _configProviderService(configProviderService) {}
    void Initialize() override {
        constexpr int MadeInAdvance = 5;
        _combatViewModel = _windowProvider->GetPopup<CombatMessagesViewModel>(true);
        Follow(*_combatViewModel);
        for (int i = 0; i < MadeInAdvance; ++i) TakeMessage();
    }
    void Enable() override {
        _combatViewModel->Show().Execute(nullptr);
        _messages =
            _messagesReceiver->OnMessageReceived().Subscribe({this, &CombatMessagesViewMediator::HandleMessage});
    }
    void Disable() override { _messages.End(); }

private:
    void HandleMessage(const CombatMessageData& data) {
        const auto& viewSettings = *_configProviderService->Get<CombatMessagesViewSettings>();
        const MessageViewSettings* settings = viewSettings.GetViewSettings(data.condition);
        if (settings == nullptr || data.handler == nullptr || !data.handler->IsExist()) return;
        const IUnitAnimator* animator = data.handler->Animator();
        const Transform* bone = animator == nullptr ? nullptr : animator->GetBone(viewSettings.spawnLabelOnUnitBone);
        const Vector3 place = bone == nullptr ? Vector3{0} : bone->Position();
        const Vector3 way = data.sender == nullptr
                                ? Vector3{0}
                                : data.handler->Body()->ColliderCenter() - data.sender->Body()->ColliderCenter();
        const float length = Length(way);
        CombatMessageViewModel& message = TakeMessage();
        message.Setup.Execute(*settings, data.value, place, length > 0.00001f ? way / length : Vector3{0});
        message.Move.Execute();
    }
    CombatMessageViewModel& TakeMessage() {
        for (const auto& message : _cachedViewModels) {
            if (!message->IsPooled.Value()) continue;
            message->IsPooled.SetValue(false);
            return *message;
        }
        _cachedViewModels.push_back(MakeShared<CombatMessageViewModel>());
        _combatViewModel->CreateMessage.Execute(_cachedViewModels.back());
        return *_cachedViewModels.back();
    }

    IWindowProvider* _windowProvider;
    ICombatMessagesReceiver* _messagesReceiver;
    Subscription _messages;
    IConfigProviderService* _configProviderService;
    std::vector<std::shared_ptr<CombatMessageViewModel>> _cachedViewModels;
    CombatMessagesViewModel* _combatViewModel = nullptr;
};

}  // namespace

BINDING(VignettePopupViewMediator) { builder.BindInterfacesTo<VignettePopupViewMediator>(); }
BINDING(NotificationPopupViewMediator) { builder.BindInterfacesTo<NotificationPopupViewMediator>(); }
BINDING(CombatMessagesViewMediator) { builder.BindInterfacesTo<CombatMessagesViewMediator>(); }

}  // namespace game
