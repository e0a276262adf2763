/*
 * Restores the hero's health when a mission or challenge is reported as running. Both
 * subscriptions lead to RestoreIf and last until Dispose. The interface has no methods to call,
 * since the service works through these events alone.
 */
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/player/PlayerHealthUtility.h"

namespace game {

struct IRestoreHealthService {
    virtual ~IRestoreHealthService() = default;
};

namespace {

/// Heals the hero when a mission or challenge begins.
class RestoreHealthService final : public Implements<IRestoreHealthService, IInitializable, IDisposable> {
public:
    RestoreHealthService(IPlayerProvider* playerProvider, IGlobalActivitiesProvider* globalActivitiesProvider)
        : _playerProvider(playerProvider), _globalActivitiesProvider(globalActivitiesProvider) {}
    void Initialize() override {
        _disposables.Add(
            _globalActivitiesProvider->IsMissionRunning().Subscribe({this, &RestoreHealthService::RestoreIf}));
        // The challenge state may be empty, which counts as running here and therefore heals too.
        _disposables.Add(_globalActivitiesProvider->IsChallengeRunning().Subscribe(
            {this, [this](const std::optional<bool>& isRunning) { RestoreIf(isRunning.value_or(true)); }}));
    }
    void Dispose() override { _disposables.Clear(); }

private:
    void RestoreIf(const bool& isRunning) {
        // There may be no hero when the state changes. Nothing is healed then, and it is not made
        // up for later.
        IUnit* player = _playerProvider->Player();
        if (isRunning && player != nullptr) PlayerHealthUtility::Restore(*player);
    }

    IPlayerProvider* _playerProvider;
    IGlobalActivitiesProvider* _globalActivitiesProvider;
    Subscriptions _disposables;
};

}  // namespace

BINDING(RestoreHealthService) { builder.BindInterfacesTo<RestoreHealthService>(); }

}  // namespace game
