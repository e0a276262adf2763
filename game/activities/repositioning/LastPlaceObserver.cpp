#include <optional>

#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "engine/program/Application.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/metagame/progress/ISafeHouseStatusProvider.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

/// Remembers where the hero is, so that the next game starts near there.
class LastPlaceObserver final : public Implements<ILastPlaceProvider, IInitializable, ITickable, IDisposable> {
public:
    LastPlaceObserver(SignalBus* signalBus, IPlayerProvider* playerProvider,
                      ISafeHouseStatusProvider* safeHouseStatusProvider,
                      IGlobalActivitiesProvider* globalActivitiesProvider, IGameStateStorage* gameStateStorage)
        : _signalBus(signalBus),
          _playerProvider(playerProvider),
          _safeHouseStatusProvider(safeHouseStatusProvider),
          _globalActivitiesProvider(globalActivitiesProvider),
          _gameStateStorage(gameStateStorage) {}
    void Initialize() override {
        _login = _signalBus->Listen<LoginCompleteSignal>({this, &LastPlaceObserver::OnLogin});
    }
    void Dispose() override {
        _login.End();
        _focusChanges.End();
        _observing.Cancel();
    }
    void Tick() override {
        const IUnit* player = _playerProvider->Player();
        if (IsElsewhere()) {
            _isAway = true;
        } else if (player != nullptr && player->IsActive()) {
            _isAway = false;
        }
    }
    std::optional<Vector3> LastPlace() const override {
        const std::optional<PlaceState>& place = _gameStateStorage->Get()->Player.LastPlace;
        if (!place) return {};
        return Vector3{place->X, 0, place->Z};
    }
    bool IsAway() const override { return _isAway; }

private:
    void OnLogin(const LoginCompleteSignal&) {
        _focusChanges = Application::OnFocusChanged().Subscribe({this, &LastPlaceObserver::OnFocusChanged});
        Observe(_observing.Token()).Forget();
    }
    Task<> Observe(CancellationToken token) {
        constexpr float Interval = 5;  // s, as often as the play time is saved
        while (true) {
            co_await Seconds{Interval, token};
            Remember();
        }
    }
    /// The player may be quitting, or a phone may end the game while he is elsewhere.
    void OnFocusChanged(bool hasFocus) {
        if (hasFocus) return;
        Remember();
        _gameStateStorage->Save();
    }
    void Remember() {
        const IUnit* player = _playerProvider->Player();
        if (player == nullptr || !player->IsActive() || IsElsewhere()) return;
        const Vector3 place = player->Body()->Position();
        _gameStateStorage->Get()->Player.LastPlace = PlaceState{place.x, place.z};
    }
    /// At home, or in a challenge: its course may be far from the ring that it started at.
    bool IsElsewhere() const {
        return _safeHouseStatusProvider->IsInSafeHouse().Value() ||
               _globalActivitiesProvider->IsChallengeRunning().Value().value_or(false);
    }

    SignalBus* _signalBus;
    IPlayerProvider* _playerProvider;
    ISafeHouseStatusProvider* _safeHouseStatusProvider;
    IGlobalActivitiesProvider* _globalActivitiesProvider;
    IGameStateStorage* _gameStateStorage;
    CancellationSource _observing;
    Subscription _login, _focusChanges;
    bool _isAway = false;  // until he can move in the streets again: a restart ends his stay before it brings him back
};

}  // namespace

BINDING(LastPlaceObserver) { builder.BindInterfacesTo<LastPlaceObserver>(); }

}  // namespace game
