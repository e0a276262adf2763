/*
 * Declares a request that is put together step by step and asks a dead player how to go on. The
 * setters return the request itself, so a caller can write one chain from Build to Start. An
 * object serves one request at a time: the popup, the delegates, the delay and the pause are
 * shared state, and a new Build drops the previous request.
 */
#pragma once
#include "engine/base/Delegate.h"
#include "engine/container/Implements.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/activities/revival/IReviveCharacterService.h"
#include "game/common/Ids.h"

namespace game {

class IHeroesSquadService;
class IPersistentHealthConfiguration;
class IPlayerProvider;
class ITimeScaleService;
class IWorldAreaStorage;
class RewardedAdProcessingUiWrapper;
struct IWindowProvider;
struct RespawnViewModel;

/// Shows a dead player the popup that asks how to go on. The game is paused meanwhile.
class IReviveCharacterRequest {
public:
    virtual ~IReviveCharacterRequest() = default;
    // Closes the popup, ends the pause, stops a pending delay and forgets the actions. The
    // placement is kept.
    virtual void Reset() = 0;
    virtual IReviveCharacterRequest& Build(const CharacterId& characterToRevive) = 0;
    // Sets what the popup's Retry does. The popup is closed after the action has run.
    virtual IReviveCharacterRequest& SetFirstOptionAction(Delegate<void()> action) = 0;
    // Has to come before SetAdsOptionAction, which hands the placement to the advertisement
    // button's wrapper.
    virtual IReviveCharacterRequest& SetPlacement(const std::string& adPlacement) = 0;
    /// Called when the button is pressed (with whether an ad is ready), and when an ad was watched (with its unit's
    /// id).
    virtual IReviveCharacterRequest& SetAdsOptionAction(Delegate<void(bool)> onClick,
                                                        Delegate<void(const std::string&)> onSuccess) = 0;
    // Does not wait for the popup, which follows after the delay unless Reset comes first.
    virtual void Start(float showScreenDelay) = 0;  // s
};

class ReviveCharacterRequest final : public Implements<IReviveCharacterRequest> {
public:
    ReviveCharacterRequest(IWindowProvider* windowProvider,
                           RewardedAdProcessingUiWrapper* rewardedAdProcessingUiWrapper,
                           IHeroesSquadService* heroesSquadService,
                           IPersistentHealthConfiguration* persistentHealthConfiguration,
                           ITimeScaleService* timeScaleService, IPlayerProvider* playerProvider,
                           IWorldAreaStorage* worldAreaStorage);
    void Reset() override;
    IReviveCharacterRequest& Build(const CharacterId& characterToRevive) override;
    IReviveCharacterRequest& SetFirstOptionAction(Delegate<void()> action) override;
    IReviveCharacterRequest& SetPlacement(const std::string& adPlacement) override;
    IReviveCharacterRequest& SetAdsOptionAction(Delegate<void(bool)> onClick,
                                                Delegate<void(const std::string&)> onSuccess) override;
    void Start(float showScreenDelay) override;

private:
    Task<> ShowAsync(float delay, CancellationToken token);
    void Freeze(Delegate<void()>);
    void Resume(Delegate<void()>);
    void OnRetry();
    void OnAdClicked(bool isReady);
    void OnAdWatched(const std::string& adUnitId);
    void OnAdFailed(const std::string& adUnitId, const std::string& reason);

    IWindowProvider* _windowProvider;
    RewardedAdProcessingUiWrapper* _rewardedAdProcessingUiWrapper;
    IHeroesSquadService* _heroesSquadService;
    IPersistentHealthConfiguration* _persistentHealthConfiguration;
    ITimeScaleService* _timeScaleService;
    IPlayerProvider* _playerProvider;
    IWorldAreaStorage* _worldAreaStorage;
    // Null until the first Reset, which Build calls.
    RespawnViewModel* _respawnViewModel = nullptr;
    // Healed after a watched advertisement, unless the whole squad is.
    CharacterId _characterToRevive;
    std::string _adPlacement = "Revive";
    Delegate<void()> _firstOptionAction;
    Delegate<void(bool)> _onAdsClick;
    Delegate<void(const std::string&)> _onAdsSuccess;
    // Cancels the delay before the popup, not a popup that is already open.
    CancellationSource _showing;
    // True from the popup's Show to its Hide, while this request holds the time scale at 0.
    bool _isFrozen = false;
};

}  // namespace game
