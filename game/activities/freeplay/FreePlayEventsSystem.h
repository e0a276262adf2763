#pragma once
#include <deque>
#include <optional>

#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/activities/freeplay/IFreePlayEventsSystem.h"

namespace game {

class IFreePlayEventsConfiguration;
class IFreePlayEventsProgressService;
class IGlobalActivitiesProvider;
class IGlobalActivitiesStorage;
class IPlayerProvider;
class ISafeHouseStatusProvider;

/// From time to time, starts an event for a player roaming the city, one after another in the configured order.
class FreePlayEventsSystem final : public Implements<IFreePlayEventsSystem, IInitializable, IDisposable> {
public:
    FreePlayEventsSystem(IFreePlayEventsFactory* freePlayEventsFactory,
                         IGlobalActivitiesProvider* globalActivitiesProvider,
                         IGlobalActivitiesStorage* globalActivitiesStorage, IPlayerProvider* playerProvider,
                         IFreePlayEventsProgressService* progressService,
                         IFreePlayEventsConfiguration* freePlayEventsConfiguration,
                         ISafeHouseStatusProvider* safeHouseStatusProvider)
        : _freePlayEventsFactory(freePlayEventsFactory),
          _globalActivitiesProvider(globalActivitiesProvider),
          _globalActivitiesStorage(globalActivitiesStorage),
          _playerProvider(playerProvider),
          _progressService(progressService),
          _freePlayEventsConfiguration(freePlayEventsConfiguration),
          _safeHouseStatusProvider(safeHouseStatusProvider) {}
    Event<IFreePlayEvent*, FreePlayEventStatus>& OnStopped() override { return _onStopped; }
    void StopForScene() override;
    void Initialize() override;
    void Dispose() override;

private:
    void OnUpdateChallengeState(const std::optional<bool>& isRunning);
    void InSafeHouseChanged(const bool& isInSafeHouse);
    const AbstractFreePlayEventConfiguration* GetNextFreePlayEventConfig();  // nullptr if there are none
    Task<> TickAsync(CancellationToken token);
    Task<> PlayAsync(const AbstractFreePlayEventConfiguration* config, CancellationToken token);

    IFreePlayEventsFactory* _freePlayEventsFactory;
    IGlobalActivitiesProvider* _globalActivitiesProvider;
    IGlobalActivitiesStorage* _globalActivitiesStorage;
    IPlayerProvider* _playerProvider;
    IFreePlayEventsProgressService* _progressService;
    IFreePlayEventsConfiguration* _freePlayEventsConfiguration;
    ISafeHouseStatusProvider* _safeHouseStatusProvider;
    std::deque<const AbstractFreePlayEventConfiguration*> _eventsQueue;
    Subscriptions _disposableBag;
    CancellationSource _systemCts;
    std::shared_ptr<IFreePlayEvent> _currentFreePlayEvent;
    bool _hasActiveChallenge = false;
    Event<IFreePlayEvent*, FreePlayEventStatus> _onStopped;
};

}  // namespace game
