#include <string>

#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/progress/ISafeHouseStatusProvider.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

const std::string s_x = "Last place, x", s_z = "Last place, z";  // m, among the saved counters

/// Remembers where the hero is, so that the next game starts near there.
class LastPlaceObserver final : public Implements<ILastPlaceProvider, IInitializable, IDisposable> {
public:
    LastPlaceObserver(SignalBus* signalBus, IPlayerProvider* playerProvider,
                      ISafeHouseStatusProvider* safeHouseStatusProvider, IGameStateStorage* gameStateStorage)
        : _signalBus(signalBus),
          _playerProvider(playerProvider),
          _safeHouseStatusProvider(safeHouseStatusProvider),
          _gameStateStorage(gameStateStorage) {}
    void Initialize() override {
        _login = _signalBus->Listen<LoginCompleteSignal>(
            {this, [this](const LoginCompleteSignal&) { Observe(_observing.Token()).Forget(); }});
    }
    void Dispose() override {
        _login.End();
        _observing.Cancel();
    }
    Vector3 LastPlace() const override {
        const auto& counters = _gameStateStorage->Get()->InternalStats.Data;
        const int *x = counters.Find(s_x), *z = counters.Find(s_z);
        if (x == nullptr || z == nullptr) return Vector3{0};
        return {static_cast<float>(*x), 0, static_cast<float>(*z)};
    }

private:
    Task<> Observe(CancellationToken token) {
        constexpr float Interval = 5;  // s, as often as the play time is saved
        while (true) {
            co_await Seconds{Interval, token};
            const IUnit* player = _playerProvider->Player();
            if (player == nullptr || !player->IsActive() || _safeHouseStatusProvider->IsInSafeHouse().Value()) continue;
            const Vector3 place = player->Body()->Position();
            auto& counters = _gameStateStorage->Get()->InternalStats.Data;
            counters[s_x] = static_cast<int>(place.x);
            counters[s_z] = static_cast<int>(place.z);
        }
    }

    SignalBus* _signalBus;
    IPlayerProvider* _playerProvider;
    ISafeHouseStatusProvider* _safeHouseStatusProvider;
    IGameStateStorage* _gameStateStorage;
    CancellationSource _observing;
    Subscription _login;
};

}  // namespace

BINDING(LastPlaceObserver) { builder.BindInterfacesTo<LastPlaceObserver>(); }

}  // namespace game
