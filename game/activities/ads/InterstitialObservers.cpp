// Observers that count the player's actions, and request an ad after enough of them.

#include <algorithm>

#include "engine/input/Pointers.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Waits.h"
#include "game/activities/cutscenes/ICutsceneManager.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/SignalBus.h"
#include "game/common/input/IInputService.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/configuration/IAdConfiguration.h"
#include "game/metagame/services/IAdsService.h"
#include "game/metagame/services/IInternalStatsProvider.h"
#include "game/services/ads/IInterstitialService.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/services/IViewNavigationTrackingService.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"

namespace game {
namespace {

/// Keeps listeners attached to the player: each hero is a different unit, so they move from one to the next.
class FollowedPlayer : public Lifetime {
public:
    // Calls listen for the present player, if there is one, and again for each that spawns later.
    // The listener is expected to hand its subscriptions to Keep, which holds them until the next
    // hero.
    void Follow(IPlayerProvider& provider, Delegate<void(IUnit*)> listen) {
        auto change = [this, listen](IUnit* player) {
            // Dropped before the new ones are made; the other way round, the new hero's listeners
            // would be lost as well.
            _listening.Clear();
            listen(player);
        };
        _spawned = provider.OnSpawnPlayer().Subscribe({this, change});
        // A player who spawned before this call would otherwise go unheard until the next spawn.
        if (provider.IsPlayerExist()) change(provider.Player());
    }
    // Call it from within listen: what is kept here goes when the next player arrives.
    void Keep(Subscription subscription) { _listening.Add(std::move(subscription)); }

private:
    Subscription _spawned;
    Subscriptions _listening;
};

/// Requests an ad when its condition is met.
class AbstractInterstitialPlacementObserver : public Implements<INeedInitialize> {
public:
    AbstractInterstitialPlacementObserver(IInterstitialService* interstitialService, IAdConfiguration* adConfiguration)
        : _interstitialService(interstitialService), _adConfiguration(adConfiguration) {}

protected:
    // A derived class names its placement and says when its condition is met; Ask and AskAndWait
    // do the rest. The placement is also the key by which the configuration can turn an observer
    // off.
    virtual InterstitialPlacementName Placement() const = 0;
    virtual bool IsEnough() const = 0;
    bool IsDisabled() const { return _adConfiguration->IsInterstitialDisabled(Placement()); }

    /// Requests an ad without waiting for it. Returns whether the condition was met.
    bool Ask() {
        const bool isEnough = IsEnough();
        // The service's answer is dropped, so a true result from Ask means that an ad was
        // requested, not that one was shown.
        if (isEnough) _interstitialService->TryShowAsync(Placement()).Forget();
        return isEnough;
    }
    /// Returns whether an ad was allowed, after it is over.
    Task<bool> AskAndWait() {
        // Returns false without troubling the service when the condition is not met.
        if (!IsEnough()) co_return false;
        co_return co_await _interstitialService->TryShowAsync(Placement());
    }

    IInterstitialService* _interstitialService;
    IAdConfiguration* _adConfiguration;
};

/// Counts, and restarts from 0 after an ad.
class CountingObserver : public AbstractInterstitialPlacementObserver {
public:
    using AbstractInterstitialPlacementObserver::AbstractInterstitialPlacementObserver;

protected:
    // Asked again at each check, so the threshold is not fixed when the observer is made.
    virtual int EnoughTimes() const = 0;
    bool IsEnough() const override { return _count >= EnoughTimes() && !IsDisabled(); }
    // For event handlers, which cannot wait for an ad to end.
    void Count() { CountAndAsk().Forget(); }

private:
    Task<> CountAndAsk() {
        ++_count;
        // Only an allowed ad clears the count. With a threshold of 5, a request refused at the
        // fifth action is made again at the sixth, as 6 is still enough. Actions counted while the
        // ad was on are cleared with the rest.
        if (const bool isShown = co_await AskAndWait()) _count = 0;
    }

    int _count = 0;
};

// Counts encounters that the player skipped or failed. Unlike a CountingObserver it starts from 0
// as soon as an ad is requested, whatever the service answers.
class EncounterSkipObserver final : public AbstractInterstitialPlacementObserver {
public:
    EncounterSkipObserver(IInterstitialService* interstitialService, IAdConfiguration* adConfiguration,
                          SignalBus* signalBus)
        : AbstractInterstitialPlacementObserver(interstitialService, adConfiguration), _signalBus(signalBus) {}
    void Initialize() override {
        _encounters = _signalBus->Listen<EncounterStatusChangedSignal>({this, &EncounterSkipObserver::OnStatusChanged});
    }

private:
    InterstitialPlacementName Placement() const override { return InterstitialPlacementName::EncounterSkipped; }
    bool IsEnough() const override { return _skippedAmount >= _adConfiguration->EncounterSkipsForInterAmount(); }
    void OnStatusChanged(const EncounterStatusChangedSignal& signal) {
        // A failed encounter counts just like a skipped one; other statuses leave the counter as
        // it is.
        if (signal.Status != EncounterStatus::Skip && signal.Status != EncounterStatus::Fail) return;
        ++_skippedAmount;
        // With a threshold of 3, the third skip requests an ad and the fourth counts as the first
        // again.
        if (Ask()) _skippedAmount = 0;
    }

    SignalBus* _signalBus;
    Subscription _encounters;
    int _skippedAmount = 0;
};

// Counts pieces of loot collected, as long as they are free.
class PlayerCollectLootObserver final : public CountingObserver {
public:
    PlayerCollectLootObserver(IInterstitialService* interstitialService, IAdConfiguration* adConfiguration,
                              SignalBus* signalBus)
        : CountingObserver(interstitialService, adConfiguration), _signalBus(signalBus) {}
    void Initialize() override {
        _loot = _signalBus->Listen<LootCollectedSignal>({this, &PlayerCollectLootObserver::OnCollected});
    }

private:
    InterstitialPlacementName Placement() const override { return InterstitialPlacementName::LootCollected; }
    int EnoughTimes() const override { return _adConfiguration->LootCollectsForInterAmount(); }
    void OnCollected(const LootCollectedSignal& signal) {
        // Loot that is not free neither counts nor leads to a request.
        if (signal.IsFree) Count();
    }

    SignalBus* _signalBus;
    Subscription _loot;
};

// Counts props destroyed by the player. The event belongs to the DestroyableProps class and not to
// a single prop, so one subscription covers them all and no player has to be followed.
class PlayerDestroyPropsObserver final : public CountingObserver {
public:
    using CountingObserver::CountingObserver;
    void Initialize() override {
        _props =
            DestroyableProps::OnDestroyedByPlayer().Subscribe({this, &PlayerDestroyPropsObserver::OnPropsDestroyed});
    }

private:
    InterstitialPlacementName Placement() const override { return InterstitialPlacementName::PropsDestroyed; }
    int EnoughTimes() const override { return _adConfiguration->PropsDestroysForInterAmount(); }
    void OnPropsDestroyed() { Count(); }

    Subscription _props;
};

// Counts reloads of the present hero's weapons. The count belongs to the observer and not to the
// hero, so it goes on when a new hero spawns.
class PlayerReloadWeaponObserver final : public CountingObserver {
public:
    PlayerReloadWeaponObserver(IInterstitialService* interstitialService, IAdConfiguration* adConfiguration,
                               IPlayerProvider* playerProvider)
        : CountingObserver(interstitialService, adConfiguration), _playerProvider(playerProvider) {}
    void Initialize() override { _player.Follow(*_playerProvider, {this, &PlayerReloadWeaponObserver::Listen}); }

private:
    InterstitialPlacementName Placement() const override { return InterstitialPlacementName::WeaponReload; }
    int EnoughTimes() const override { return _adConfiguration->WeaponReloadsForInterAmount(); }
    void Listen(IUnit* player) {
        // Counted when a reload starts, so one that is broken off counts too.
        _player.Keep(
            player->WeaponController()->OnStartReload().Subscribe({this, &PlayerReloadWeaponObserver::OnReload}));
    }
    void OnReload(float) { Count(); }

    IPlayerProvider* _playerProvider;
    FollowedPlayer _player;
};

// Requests an ad at each weapon change that the player makes himself. There is no counter: the
// condition is just that the placement is not disabled.
class PlayerSwitchWeaponObserver final : public AbstractInterstitialPlacementObserver {
public:
    PlayerSwitchWeaponObserver(IInterstitialService* interstitialService, IAdConfiguration* adConfiguration,
                               IPlayerProvider* playerProvider)
        : AbstractInterstitialPlacementObserver(interstitialService, adConfiguration),
          _playerProvider(playerProvider) {}
    void Initialize() override { _player.Follow(*_playerProvider, {this, &PlayerSwitchWeaponObserver::Listen}); }

private:
    InterstitialPlacementName Placement() const override { return InterstitialPlacementName::WeaponChanged; }
    bool IsEnough() const override { return !IsDisabled(); }
    void Listen(IUnit* player) {
        _player.Keep(
            player->WeaponController()->OnSwitchWeapon().Subscribe({this, &PlayerSwitchWeaponObserver::OnSwitch}));
    }
    void OnSwitch(const std::string&, const std::string&, EquipWeaponReason reason) {
        // Weapons also change for other reasons than the player's choice, and those changes must
        // not bring up an ad.
        if (reason == EquipWeaponReason::PlayerSelected) Ask();
    }

    IPlayerProvider* _playerProvider;
    FollowedPlayer _player;
};

/// Requests an ad when nobody has touched anything for a while.
class PlayerInactivityObserver final : public AbstractInterstitialPlacementObserver {
public:
    PlayerInactivityObserver(IInterstitialService* interstitialService, IAdConfiguration* adConfiguration,
                             IAdsService* adsService, IPlayerProvider* playerProvider, IInputService* inputService,
                             ICutsceneManager* cutsceneManager)
        : AbstractInterstitialPlacementObserver(interstitialService, adConfiguration),
          _adsService(adsService),
          _playerProvider(playerProvider),
          _inputService(inputService),
          _cutsceneManager(cutsceneManager) {}
    // Watch loops without end, so nothing may wait for it.
    void Initialize() override { Watch().Forget(); }

private:
    InterstitialPlacementName Placement() const override { return InterstitialPlacementName::Inactive; }
    bool IsEnough() const override { return _currentInactivity >= _adConfiguration->InactiveForInterDuration(); }
    Task<> Watch() {
        // Limits what one frame can add. After a stall of 30 s the next frame counts as 1 s, so
        // the stall alone does not pass for inactivity.
        constexpr float LongestFrame = 1;  // s
        // Time before the first player exists does not count as inactivity.
        co_await _playerProvider->GetPlayerAsync({});
        _subscriptions.Add(_inputService->OnSetState().Subscribe({this, &PlayerInactivityObserver::OnChangeInput}));
        // Movement and swipes are both Vector2 properties, so one handler serves them; buttons
        // come through OnSetState above.
        for (IReadOnlyReactiveProperty<Vector2>* input : {&_inputService->MovementInput(), &_inputService->Swipe()}) {
            _subscriptions.Add(input->Subscribe({this, &PlayerInactivityObserver::HandleInput}));
        }
        // The wait stands in the loop header so that continue passes through it too; in the body,
        // the branch below would spin within one frame.
        for (;; co_await NextUpdate{}) {
            // An ad on the screen or an activity without input events starts the time from 0
            // again.
            if (_adsService->IsAdShowing() || IsActive()) {
                _currentInactivity = 0;
                continue;
            }
            _currentInactivity += std::clamp(Clock::RealDelta(), 0.0f, LongestFrame);
            // The loop stands still until the ad is over. After a refusal the time is kept, so the
            // request is repeated at the next update until it is allowed or the player does
            // something.
            if (const bool isShown = co_await AskAndWait()) _currentInactivity = 0;
        }
    }
    // Covers what the input subscriptions may miss: a cutscene, a ride in a vehicle, and a pointer
    // that is held down without moving. Sitting in a vehicle at a speed of 1 or less counts as
    // inactive.
    bool IsActive() const {
        // Between two heroes there may be no player to ask.
        const IVehicle* vehicle =
            _playerProvider->IsPlayerExist() ? _playerProvider->Player()->State()->CurrentVehicle() : nullptr;
        const Pointer* pointer = Pointers::Primary();
        return _cutsceneManager->IsPlaying() || (vehicle != nullptr && vehicle->Speed() > 1) ||
               (pointer != nullptr && pointer->IsDown && pointer->Button == PointerButton::Left);
    }
    void OnChangeInput(const std::string&, ButtonState) { _currentInactivity = 0; }
    void HandleInput(const Vector2&) { _currentInactivity = 0; }

    IAdsService* _adsService;
    IPlayerProvider* _playerProvider;
    IInputService* _inputService;
    ICutsceneManager* _cutsceneManager;
    Subscriptions _subscriptions;
    float _currentInactivity = 0;  // s, in real time
};

/// Requests an ad when the player returns to the street after a long time in menus.
class MenuInteractionObserver final : public Implements<INeedInitialize> {
public:
    MenuInteractionObserver(IInterstitialService* interstitialService, IAdConfiguration* adConfiguration,
                            IInternalStatsProvider* internalStatsProvider, IUINavigator* navigator,
                            IViewInfoProvider* viewInfoProvider)
        : _interstitialService(interstitialService),
          _adConfiguration(adConfiguration),
          _internalStatsProvider(internalStatsProvider),
          _navigator(navigator),
          _viewInfoProvider(viewInfoProvider),
          _timer(CoroutineRunnerRoot::Instance().GetContainer()) {}
    // The routine adds to fields of this object, so it must not outlive it.
    ~MenuInteractionObserver() override { _timer->Recycle(); }
    void Initialize() override {
        _screens = _navigator->OnShowScreen().Subscribe({this, &MenuInteractionObserver::OnShowScreen});
        // The total goes on from the stored value, while the session's part starts at 0.
        _inScreenDuration = _internalStatsProvider->InScreenDuration();
    }

private:
    // Sorts each screen into one of three kinds. A screen in neither list is a menu, and time is
    // measured. An allowed screen ends the menu time, stores the total and may request an ad. An
    // exception screen ends the menu time as well, but does neither of the other two.
    void OnShowScreen(IWindowViewModelBase*) {
        // The name comes from the provider, so the view model passed in is not needed.
        const std::string& name = _viewInfoProvider->GetCurrentViewName();
        auto isIn = [&name](const std::vector<std::string>& names) {
            return std::find(names.begin(), names.end(), name) != names.end();
        };
        // Checked first, so a screen named in both lists counts as an exception.
        if (!isIn(_adConfiguration->ScreensExceptionToTriggerInterstitial())) {
            // Leaves the session's time as it is, so menus opened one after another add up: 40 s
            // in one and 30 s in the next make 70 s.
            if (!isIn(_adConfiguration->ScreensAllowToTriggerInterstitial())) return _timer->Start(Measure());
            _internalStatsProvider->SetInScreenDuration(_inScreenDuration);
            // With a cooldown of 60, those 70 s request an ad, and 59 s would not.
            if (_inScreenDurationInSession >= static_cast<float>(_adConfiguration->InScreenInterstitialCooldown())) {
                _interstitialService->TryShowAsync(InterstitialPlacementName::CloseMenu).Forget();
            }
        }
        // Cleared whether or not an ad was requested, so short visits to menus do not add up
        // across returns to the street.
        _inScreenDurationInSession = 0;
        _timer->Stop();
    }
    // Has no end of its own; it runs until the container stops or recycles it.
    Routine Measure() {
        for (;;) {
            co_await NextFrame{};
            // Real time, so that menus count even while the game's own clock is held.
            _inScreenDuration += Clock::RealDelta();
            _inScreenDurationInSession += Clock::RealDelta();
        }
    }

    IInterstitialService* _interstitialService;
    IAdConfiguration* _adConfiguration;
    IInternalStatsProvider* _internalStatsProvider;
    IUINavigator* _navigator;
    Subscription _screens;
    IViewInfoProvider* _viewInfoProvider;
    ICoroutineContainer* _timer;
    float _inScreenDuration = 0;           // s, over all sessions
    float _inScreenDurationInSession = 0;  // s, since the player was last in the street
};

/// Requests an ad when the player gets out of a free car after a long ride.
class VehicleInteractionObserver final : public Implements<INeedInitialize> {
public:
    VehicleInteractionObserver(IInterstitialService* interstitialService, IAdConfiguration* adConfiguration,
                               IPlayerProvider* playerProvider)
        : _interstitialService(interstitialService),
          _adConfiguration(adConfiguration),
          _playerProvider(playerProvider),
          _timer(CoroutineRunnerRoot::Instance().GetContainer()) {}
    // Ends the measuring routine, which writes to this object.
    ~VehicleInteractionObserver() override { _timer->Recycle(); }
    void Initialize() override { _player.Follow(*_playerProvider, {this, &VehicleInteractionObserver::Listen}); }

private:
    void Listen(IUnit* player) {
        // Two events can end a ride, getting out and dying, so both are followed for each hero.
        _player.Keep(
            player->State()->OnIsInVehicleChanged().Subscribe({this, &VehicleInteractionObserver::OnVehicleChanged}));
        _player.Keep(player->DeathHandler()->OnDead().Subscribe({this, &VehicleInteractionObserver::OnDead}));
    }
    void OnVehicleChanged(IVehicle* vehicle, bool isOnVehicle) {
        // No vehicle counts as not free, which keeps the calls below from touching a null.
        const bool isFree = vehicle != nullptr && vehicle->IsFree();
        // Getting into a free car starts the measuring. Everything else, getting into one that is
        // not free included, goes on to End.
        if (isOnVehicle && isFree) return _timer->Start(Measure());
        const IUnitState& state = *_playerProvider->Player()->State();
        // An ad is held back when the player is dead or lacks the LeaveVehicle attribute. The ride
        // is still ended in that case, without a request.
        const bool mayLeave = !state.IsDead() && state.Attributes()->Has(UnitAttributesUtility::LeaveVehicle);
        End(isFree && mayLeave);
    }
    void OnDead() {
        // Matters only if he dies inside a vehicle; on foot there is no ride to end.
        if (const IVehicle* vehicle = _playerProvider->Player()->State()->CurrentVehicle()) End(vehicle->IsFree());
    }
    // Closes a ride in any case and requests an ad if it was long enough. With a cooldown of 120,
    // a ride of 130 s requests one and a ride of 100 s does not; both leave the counter at 0, so
    // rides do not add up.
    void End(bool mayShowAd) {
        if (mayShowAd && _inVehicleDuration >= static_cast<float>(_adConfiguration->InVehicleInterstitialCooldown())) {
            _interstitialService->TryShowAsync(InterstitialPlacementName::LeaveVehicle).Forget();
        }
        _inVehicleDuration = 0;
        _timer->Stop();
    }
    Routine Measure() {
        for (;;) {
            co_await NextFrame{};
            // Game time, unlike the menu timer: a ride does not grow longer while the game's clock
            // is held.
            _inVehicleDuration += Clock::Delta();
        }
    }

    IInterstitialService* _interstitialService;
    IAdConfiguration* _adConfiguration;
    IPlayerProvider* _playerProvider;
    ICoroutineContainer* _timer;
    FollowedPlayer _player;
    float _inVehicleDuration = 0;  // s, in game time
};

}  // namespace

// The observers are in an unnamed namespace, so the rest of the program reaches them through these
// bindings. Each is bound by its interfaces, among them INeedInitialize, whose Initialize starts
// the listening.
BINDING(VehicleInteractionObserver) { builder.BindInterfacesTo<VehicleInteractionObserver>(); }
BINDING(MenuInteractionObserver) { builder.BindInterfacesTo<MenuInteractionObserver>(); }
BINDING(EncounterSkipObserver) { builder.BindInterfacesTo<EncounterSkipObserver>(); }
BINDING(PlayerInactivityObserver) { builder.BindInterfacesTo<PlayerInactivityObserver>(); }
BINDING(PlayerSwitchWeaponObserver) { builder.BindInterfacesTo<PlayerSwitchWeaponObserver>(); }
BINDING(PlayerCollectLootObserver) { builder.BindInterfacesTo<PlayerCollectLootObserver>(); }
BINDING(PlayerReloadWeaponObserver) { builder.BindInterfacesTo<PlayerReloadWeaponObserver>(); }
BINDING(PlayerDestroyPropsObserver) { builder.BindInterfacesTo<PlayerDestroyPropsObserver>(); }

}  // namespace game
