#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/activities/missions/configurations/MissionConfig.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/input/IInputService.h"
#include "game/common/input/InputActionId.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/ICharacterProvider.h"
#include "game/metagame/progress/IActivitySelectionService.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/common/ResourcesViewSettings.h"
#include "game/ui/popups/activityAcceptance/ActivityAcceptancePopupViewModel.h"
#include "game/units/interactions/IInteractableOffer.h"
#include "game/world/interactions/IInteractableButtonsService.h"
#include "game/world/navigation/NavigationConfig.h"

namespace game {
namespace {

/// Stores what the player has chosen to do next, and shows the way there.
class ActivitySelectionStorage final : public Implements<IActivitySelectionStorage, IActivitySelectionProvider> {
public:
    explicit ActivitySelectionStorage(INavigationConfiguration* navigationConfiguration)
        : _navigationConfiguration(navigationConfiguration) {}
    Event<const std::optional<ActivityData>&>& OnActivityChanged() override { return _onActivityChanged; }
    const std::optional<ActivityData>& Activity() const override { return _activity; }
    float HideMarkerDistance() const override { return _hideMarkerDistance; }
    void SelectActivity(std::optional<ActivityData> activity) override {
        const bool isOutpost = activity && activity->Type == GameplayActivityType::Outpost;
        const bool isSame = activity.has_value() == _activity.has_value() &&
                            (!activity || (activity->Id == _activity->Id && activity->Type == _activity->Type));
        _hideMarkerDistance = isOutpost ? _navigationConfiguration->OutpostHideMarkerDistance() : 0;
        _activity = std::move(activity);
        if (!isSame) _onActivityChanged(_activity);
    }
    void UnselectActivity() override { SelectActivity(std::nullopt); }

private:
    Event<const std::optional<ActivityData>&> _onActivityChanged;
    INavigationConfiguration* _navigationConfiguration;
    std::optional<ActivityData> _activity;
    float _hideMarkerDistance = 0;
};

/// Offers one activity for a while.
class ActivitySelectionService final : public Implements<IActivitySelectionService, IInitializable, IDisposable> {
public:
    ActivitySelectionService(IActivitySelectionStorage* activitySelectionStorage, IWindowProvider* windowProvider,
                             INavigationConfiguration* navigationConfiguration, IInputService* inputService,
                             IInteractableButtonsService* interactableButtonsService,
                             IInteractableOfferStorage* interactableOfferStorage, ICharacterProvider* characterProvider,
                             IConfigProviderService* configProviderService)
        : _activitySelectionStorage(activitySelectionStorage),
          _windowProvider(windowProvider),
          _navigationConfiguration(navigationConfiguration),
          _inputService(inputService),
          _interactableButtonsService(interactableButtonsService),
          _interactableOfferStorage(interactableOfferStorage),
          _characterProvider(characterProvider),
          _configProviderService(configProviderService) {}

    void Initialize() override {
        _viewModel = _windowProvider->GetPopup<ActivityAcceptancePopupViewModel>(true);
        IInputActionControl& accept = *_inputService->GetState(InputActionId::AcceptActivity);
        _subscriptions.Add(accept.OnPress().Subscribe({this, &ActivitySelectionService::OnAcceptActivity}));
        _subscriptions.Add(_interactableButtonsService->CurrentActiveButton().SubscribeToChanges(
            {this, [this](const std::shared_ptr<IInteractableButton>&) { StepAside(); }}));
        _subscriptions.Add(_interactableOfferStorage->FirstAvailableInteractable().SubscribeToChanges(
            {this, [this](IInteractableOffer*) { StepAside(); }}));
    }
    void Dispose() override { _subscriptions.Clear(); }

    Event<const ActivityData&>& ActivityAccepted() override { return _activityAccepted; }
    Event<const ActivityData&>& ActivitySkipped() override { return _activitySkipped; }
    void RequestActivitySelection(ActivityData activity, float timeout) override {
        const ActivityCategory& category = _navigationConfiguration->GetActivityCategory(activity.Id);
        const LocalizationId& name = activity.Type == GameplayActivityType::Outpost
                                         ? _navigationConfiguration->OutpostNameId()
                                         : activity.MissionConfig->Id;
        _viewModel->Cash.SetValue(activity.Cash);
        _viewModel->FriendImage.SetValue(PictureOf(activity.Friend));
        _pendingActivity = std::move(activity);
        _viewModel->ActivityImage.SetValue(category.Sprite);
        _viewModel->ActivityVideoClip.SetValue(category.VideoClip);
        _viewModel->ActivityNameId.SetValue(name.Text());
        if (!HasThingAtHand()) _viewModel->ShowPopup.Execute();
        _timeout.Cancel();
        _timeout = CancellationSource();
        SkipAsync(timeout, _timeout.Token()).Forget();
    }
    void UnselectActivity() override {
        _activitySelectionStorage->UnselectActivity();
        _pendingActivity.reset();
        HidePopup();
    }

private:
    /// A friend the player already has isn't shown as a reward.
    Sprite PictureOf(const CharacterId& newFriend) const {
        if (newFriend.IsMissing() || _characterProvider->Get(newFriend)->IsObtained()) return {};
        return _configProviderService->Get<ResourcesViewSettings>()->GetIcon(CharacterContent(newFriend, 1));
    }
    /// Things next to the player use the same key.
    bool HasThingAtHand() const {
        return _interactableButtonsService->CurrentActiveButton().Value() != nullptr ||
               _interactableOfferStorage->FirstAvailableInteractable().Value() != nullptr;
    }
    void StepAside() {
        if (_pendingActivity) (HasThingAtHand() ? _viewModel->HidePopup : _viewModel->ShowPopup).Execute();
    }
    Task<> SkipAsync(float timeout, CancellationToken token) {
        while (timeout > 0) {
            co_await NextFrame{token};
            if (!HasThingAtHand()) timeout -= Clock::Delta();  // otherwise he can't see the card
        }
        const ActivityData skipped = *_pendingActivity;
        UnselectActivity();
        _activitySkipped(skipped);
    }
    void OnAcceptActivity() {
        if (!_pendingActivity || HasThingAtHand()) return;
        const ActivityData accepted = *_pendingActivity;
        _activitySelectionStorage->SelectActivity(accepted);
        _pendingActivity.reset();
        HidePopup();
        _activityAccepted(accepted);
    }
    void HidePopup() {
        _viewModel->HidePopup.Execute();
        _timeout.Cancel();
    }

    Event<const ActivityData&> _activityAccepted, _activitySkipped;
    IActivitySelectionStorage* _activitySelectionStorage;
    IWindowProvider* _windowProvider;
    INavigationConfiguration* _navigationConfiguration;
    IInputService* _inputService;
    IInteractableButtonsService* _interactableButtonsService;
    IInteractableOfferStorage* _interactableOfferStorage;
    ICharacterProvider* _characterProvider;
    IConfigProviderService* _configProviderService;
    Subscriptions _subscriptions;
    ActivityAcceptancePopupViewModel* _viewModel = nullptr;
    std::optional<ActivityData> _pendingActivity;
    CancellationSource _timeout;
};

}  // namespace

BINDING(ActivitySelectionStorage) { builder.BindInterfacesTo<ActivitySelectionStorage>(); }
BINDING(ActivitySelectionService) { builder.BindInterfacesTo<ActivitySelectionService>(); }

}  // namespace game
