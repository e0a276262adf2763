/*
 * Runs the popup that asks a dead player how to go on, and pauses the game while it is shown. The
 * caller chains Build, the setters and Start; after a delay the popup appears, and the player's
 * choice comes back through the stored delegates. Build has to come first, because it clears the
 * actions and fetches the view model that the setters use. Reset withdraws the request, even when
 * it is called from within one of the delegates.
 */
#include "game/activities/revival/ReviveCharacterRequest.h"

#include <algorithm>

#include "engine/loop/Waits.h"
#include "game/common/Binding.h"
#include "game/common/statistics/Analytics.h"
#include "game/common/time/ITimeScaleService.h"
#include "game/metagame/heroes/IHeroSquad.h"
#include "game/metagame/heroes/IHeroesSquadService.h"
#include "game/metagame/heroes/IPersistentHealthConfiguration.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"
#include "game/ui/services/RewardedAdProcessingUiWrapper.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/world/areas/IWorldArea.h"

namespace game {

BINDING(ReviveCharacterRequest) { builder.Bind<IReviveCharacterRequest, ReviveCharacterRequest>(); }

ReviveCharacterRequest::ReviveCharacterRequest(IWindowProvider* windowProvider,
                                               RewardedAdProcessingUiWrapper* rewardedAdProcessingUiWrapper,
                                               IHeroesSquadService* heroesSquadService,
                                               IPersistentHealthConfiguration* persistentHealthConfiguration,
                                               ITimeScaleService* timeScaleService, IPlayerProvider* playerProvider,
                                               IWorldAreaStorage* worldAreaStorage)
    : _windowProvider(windowProvider),
      _rewardedAdProcessingUiWrapper(rewardedAdProcessingUiWrapper),
      _heroesSquadService(heroesSquadService),
      _persistentHealthConfiguration(persistentHealthConfiguration),
      _timeScaleService(timeScaleService),
      _playerProvider(playerProvider),
      _worldAreaStorage(worldAreaStorage) {}

void ReviveCharacterRequest::Reset() {
    _respawnViewModel = _windowProvider->GetPopup<RespawnViewModel>(true);
    // Hide runs while Resume is still listening, so a frozen game gets its time back. With the
    // listener removed first, the time scale would stay at 0.
    _respawnViewModel->Hide().Execute(nullptr);
    _respawnViewModel->Show().RemoveListener({this, &ReviveCharacterRequest::Freeze});
    _respawnViewModel->Hide().RemoveListener({this, &ReviveCharacterRequest::Resume});
    _rewardedAdProcessingUiWrapper->Dispose(true);
    // Stops a popup that is still waiting for its delay.
    _showing.Cancel();
    _respawnViewModel->Retry.RemoveListener({this, &ReviveCharacterRequest::OnRetry});
    _firstOptionAction = nullptr;
    _onAdsClick = nullptr;
    _onAdsSuccess = nullptr;
}

IReviveCharacterRequest& ReviveCharacterRequest::Build(const CharacterId& characterToRevive) {
    // Removes the listeners of an earlier request first, so that none is registered twice.
    Reset();
    _respawnViewModel->Show().AddListener({this, &ReviveCharacterRequest::Freeze});
    _respawnViewModel->Hide().AddListener({this, &ReviveCharacterRequest::Resume});
    _characterToRevive = characterToRevive;
    return *this;
}

IReviveCharacterRequest& ReviveCharacterRequest::SetFirstOptionAction(Delegate<void()> action) {
    _firstOptionAction = std::move(action);
    _respawnViewModel->Retry.AddListener({this, &ReviveCharacterRequest::OnRetry});
    return *this;
}

IReviveCharacterRequest& ReviveCharacterRequest::SetPlacement(const std::string& adPlacement) {
    _adPlacement = adPlacement;
    return *this;
}

IReviveCharacterRequest& ReviveCharacterRequest::SetAdsOptionAction(Delegate<void(bool)> onClick,
                                                                    Delegate<void(const std::string&)> onSuccess) {
    _onAdsClick = std::move(onClick);
    _onAdsSuccess = std::move(onSuccess);
    _rewardedAdProcessingUiWrapper->Initialize(
        *_respawnViewModel->WatchAdButton, {this, &ReviveCharacterRequest::OnAdClicked},
        {this, &ReviveCharacterRequest::OnAdWatched}, {this, &ReviveCharacterRequest::OnAdFailed}, _adPlacement);
    return *this;
}

void ReviveCharacterRequest::Start(float showScreenDelay) {
    // Reset has cancelled the old source, and with that one the delay would be cancelled at once.
    _showing = CancellationSource();
    ShowAsync(showScreenDelay, _showing.Token()).Forget();
}

Task<> ReviveCharacterRequest::ShowAsync(float delay, CancellationToken token) {
    co_await Seconds{delay, token};
    // Checked after the delay, when the body may lie elsewhere than at the moment of death. It
    // selects the kind of button; what a press does depends on the action given to
    // SetFirstOptionAction.
    const bool canStandUpHere =
        _worldAreaStorage->IsInsideArea(_playerProvider->Player()->Body()->Position(), WorldAreaId("Walkable"));
    _respawnViewModel->OptionButtonType.SetValue(canStandUpHere ? RespawnButtonOption::Revive
                                                                : RespawnButtonOption::Restart);
    _respawnViewModel->TryShow().Execute(nullptr);
}

void ReviveCharacterRequest::Freeze(Delegate<void()>) {
    // The flag lets one showing set the scale once, and lets Resume reset it only after a freeze.
    // A Hide without an earlier Show, as Reset may send, thus leaves a time scale set by others
    // alone.
    if (!std::exchange(_isFrozen, true)) _timeScaleService->SetTimeScale(0);
}
void ReviveCharacterRequest::Resume(Delegate<void()>) {
    if (std::exchange(_isFrozen, false)) _timeScaleService->ResetTimeScale();
}

void ReviveCharacterRequest::OnRetry() {
    const Delegate<void()> action = _firstOptionAction;  // copied, as the call may reset everything here
    action();
    // Closes the popup if the action has left it open, as when it first waits for an advertisement
    // to end.
    _respawnViewModel->Hide().Execute(nullptr);
}

void ReviveCharacterRequest::OnAdClicked(bool isReady) {
    Analytics::AdWatchTriggered(_adPlacement, true, isReady);
    _onAdsClick(isReady);
}
void ReviveCharacterRequest::OnAdWatched(const std::string& adUnitId) {
    const auto members = _heroesSquadService->Members().Items();
    const bool isSquadDead = std::all_of(members.begin(), members.end(), [](IHeroSquadMember* member) {
        return member->HealthNormalized().Value() <= 0;
    });
    // With all members at 0 and persistent health on, the whole squad is healed. If one member
    // still has 0.4, just the hero given to Build is.
    if (isSquadDead && _persistentHealthConfiguration->Enabled()) {
        _heroesSquadService->RestoreSquadHealth();
    } else {
        _heroesSquadService->RestoreMemberHealth(_characterToRevive);
    }
    Analytics::AdWatched(adUnitId, _adPlacement, true);
    // Copied, because the callback may call Reset, which clears the member. Health is restored
    // before this call, so the callback can revive the hero with it.
    const Delegate<void(const std::string&)> onSuccess = _onAdsSuccess;
    onSuccess(adUnitId);
    _respawnViewModel->Hide().Execute(nullptr);
}
void ReviveCharacterRequest::OnAdFailed(const std::string& adUnitId, const std::string& reason) {
    // The failure is reported and the request stays in force, so its actions are still there for
    // another choice.
    Analytics::AdWatchFailed(adUnitId, _adPlacement, true, reason);
}

}  // namespace game
