/*
 * Turns the popup's callbacks into one awaited answer: true if the player goes on, false if he
 * starts again. TryRespawnAsync sends the request and then polls _isWaitingForRequest, while the
 * chosen option runs on its own and ends in Answer. Answer stores the result, withdraws the
 * request and clears the flag, which lets the task return. The two fields hold one question at a
 * time, so calls must not overlap.
 */
#include <algorithm>

#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "engine/program/Application.h"
#include "game/activities/revival/ReviveCharacterRequest.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/heroes/IHeroSquad.h"
#include "game/metagame/heroes/IHeroesSquadService.h"
#include "game/metagame/services/IAdsService.h"
#include "game/units/IUnit.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

constexpr float ShowScreenDelay = 3.5f;  // s after a death

/// Asks a player who died in a mission how to go on: with the same hero, with another hero of the squad, or from the
/// start.
class ReviveCharacterService final : public Implements<IReviveCharacterService> {
public:
    ReviveCharacterService(SignalBus* signalBus, IAdsService* adsService, IPlayerProvider* playerProvider,
                           IHeroesSquadService* heroesSquadService, IReviveCharacterRequest* reviveCharacterRequest)
        : _signalBus(signalBus),
          _adsService(adsService),
          _playerProvider(playerProvider),
          _heroesSquadService(heroesSquadService),
          _reviveCharacterRequest(reviveCharacterRequest) {}

    Task<bool> TryRespawnAsync(CancellationToken token) override {
        co_await AfterLateUpdate{};
        _isWaitingForRequest = true;
        _respawnRequestResult = false;
        // The selected hero and the first option are both fixed now, from the squad's health at
        // this moment, not when the button is pressed.
        _reviveCharacterRequest->Build(_heroesSquadService->SelectedMember()->CharacterId())
            .SetFirstOptionAction(FirstOption())
            .SetPlacement("Revive")
            .SetAdsOptionAction(nullptr, {this, &ReviveCharacterService::ContinueAfterAd})
            .Start(ShowScreenDelay);
        if (const bool isCancelled = co_await Quiet(Until{[this] { return !_isWaitingForRequest; }, token})) {
            _reviveCharacterRequest->Reset();  // otherwise the popup would still appear and pause the game
            token.ThrowIfCancelled();
        }
        co_return _respawnRequestResult;
    }

private:
    Delegate<void()> FirstOption() {
        const auto members = _heroesSquadService->Members().Items();
        const bool isSquadDead = std::all_of(members.begin(), members.end(), [](IHeroSquadMember* member) {
            return member->HealthNormalized().Value() <= 0;
        });
        // With everyone at 0 the button restarts. A selected hero who still has health goes on
        // himself. If he is at 0 but another member has 0.5, a living member is selected first.
        if (isSquadDead) return {this, &ReviveCharacterService::RestartAgain};
        if (_heroesSquadService->SelectedMember()->HealthNormalized().Value() > 0) {
            return {this, &ReviveCharacterService::Continue};
        }
        return {this, &ReviveCharacterService::SelectAlive};
    }

    void Continue() { Answer(true); }
    void SelectAlive() {
        _heroesSquadService->TrySelectFirstAliveMember();
        Continue();
    }
    void ContinueAfterAd(const std::string&) {
        // The request has restored his health before it calls this.
        _playerProvider->Player()->DeathHandler()->Revive(false);
        Continue();
    }
    // An advertisement comes before the restart, but the restart does not depend on it: no
    // network, an advertisement that is not ready, a failed one and a watched one all lead to
    // Restart.
    void RestartAgain() {
        const std::string placement(InterstitialPlacementName::Again.Text());
        Analytics::AdWatchTriggered(placement, false, _adsService->IsInterstitialReady());
        const AdFailed onFail{this, [this, placement](const std::string& adUnitId, const std::string& reason) {
                                  Analytics::AdWatchFailed(adUnitId, placement, false, reason);
                                  Restart();
                              }};
        if (!Application::HasNetwork()) return onFail("", "NoInternet");
        const auto onWatched = [this, placement](const std::string& adUnitId) {
            Analytics::AdWatched(adUnitId, placement, false);
            Restart();
        };
        const ShowAdResult result =
            _adsService->ShowInterstitial({this, onWatched}, onFail, InterstitialPlacementName::Again, false);
        // Too late for this restart, but it may be ready for the next one.
        if (result == ShowAdResult::NotReady) _adsService->LoadInterstitial();
        if (result != ShowAdResult::Success) Restart();  // does nothing if the callback has already restarted
    }
    void Restart() {
        // One restart can be asked for twice, by onFail and again by the check of the result.
        // Answer clears the flag, so the second call returns here and neither heals nor signals
        // again.
        if (!_isWaitingForRequest) return;
        // Comes before the signal, so that its listeners find the squad's health restored.
        _heroesSquadService->RestoreSquadHealth();
        Answer(false);
        _signalBus->Fire(RevivePlayerFailSignal{});
    }
    void Answer(bool isContinued) {
        _respawnRequestResult = isContinued;
        // Also closes the popup and ends the pause, whichever option was chosen.
        _reviveCharacterRequest->Reset();
        _isWaitingForRequest = false;
    }

    SignalBus* _signalBus;
    IAdsService* _adsService;
    IPlayerProvider* _playerProvider;
    IHeroesSquadService* _heroesSquadService;
    IReviveCharacterRequest* _reviveCharacterRequest;
    bool _isWaitingForRequest = false;
    bool _respawnRequestResult = false;
};

}  // namespace

BINDING(ReviveCharacterService) { builder.BindInterfacesTo<ReviveCharacterService>(); }

}  // namespace game
