/*
 * Plays the configured free-play events one after another until the system is disposed. A loop
 * waits for the player and a first delay, then takes an event from a queue, plays it to its end
 * and pauses before the next. Challenges, scenes and the safe house do not cut an event off: their
 * handlers ask the current one to stop, and the loop goes on when its PlayAsync returns.
 */
#include "game/activities/freeplay/FreePlayEventsSystem.h"

#include <exception>

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/loop/Waits.h"
#include "game/activities/freeplay/FreePlayEventsConfig.h"
#include "game/activities/safehouse/ISafeHouseService.h"
#include "game/common/Binding.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/progress/IFreePlayEventsProgressService.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {

BINDING(FreePlayEventsSystem) { builder.BindInterfacesTo<FreePlayEventsSystem>(); }

void FreePlayEventsSystem::Initialize() {
    TickAsync(_systemCts.Token()).Forget();
    _disposableBag.Add(_globalActivitiesProvider->IsChallengeRunning().Subscribe(
        {this, &FreePlayEventsSystem::OnUpdateChallengeState}));
    _disposableBag.Add(
        _safeHouseStatusProvider->IsInSafeHouse().Subscribe({this, &FreePlayEventsSystem::InSafeHouseChanged}));
}
void FreePlayEventsSystem::Dispose() {
    _systemCts.Cancel();
    _disposableBag.Clear();
}

void FreePlayEventsSystem::OnUpdateChallengeState(const std::optional<bool>& isRunning) {
    // Also read by TickAsync, which holds back the next event while a challenge runs; an empty
    // value counts as none.
    _hasActiveChallenge = isRunning.value_or(false);
    if (_hasActiveChallenge && _currentFreePlayEvent) _currentFreePlayEvent->ActivityConflictStop();
}
void FreePlayEventsSystem::StopForScene() {
    if (_currentFreePlayEvent) _currentFreePlayEvent->ActivityConflictStop();
}
void FreePlayEventsSystem::InSafeHouseChanged(const bool& isInSafeHouse) {
    if (isInSafeHouse && _currentFreePlayEvent) _currentFreePlayEvent->SafeHouseConflictStop();
}

const AbstractFreePlayEventConfiguration* FreePlayEventsSystem::GetNextFreePlayEventConfig() {
    // Refilled when used up, so events A and B come as A, B, A, B. The queue holds bare pointers,
    // so the configuration has to outlive it. Null comes back when nothing is configured, and that
    // ends the loop.
    if (_eventsQueue.empty()) {
        for (const auto& config : _freePlayEventsConfiguration->FreePlayEvents()) _eventsQueue.push_back(config.get());
    }
    if (_eventsQueue.empty()) return nullptr;
    const AbstractFreePlayEventConfiguration* next = _eventsQueue.front();
    _eventsQueue.pop_front();
    return next;
}

Task<> FreePlayEventsSystem::TickAsync(CancellationToken token) {
    co_await _playerProvider->GetPlayerAsync(token);
    co_await Seconds{_freePlayEventsConfiguration->GetDelayToFirstEvent(), token};
    for (;;) {
        co_await Until{[this] { return !_hasActiveChallenge; }, token};
        const AbstractFreePlayEventConfiguration* config = GetNextFreePlayEventConfig();
        if (config == nullptr) co_return;
        try {
            co_await PlayAsync(config, token);
        } catch (const OperationCancelledError&) {
            // Rethrown so that cancelling ends the loop; the handler below would log it and carry
            // on.
            throw;
        } catch (const std::exception&) {
            Log::Exception(std::current_exception(), "FreePlayEventsSystem");  // the next one may work
        }
        // Reached after a failed event as well, so that neither the flag nor the pointer outlasts
        // it.
        _globalActivitiesStorage->SetFreePlayEventState(false);
        _currentFreePlayEvent = nullptr;
        co_await Seconds{_freePlayEventsConfiguration->GetDelayToNextEvent(), token};
    }
}
Task<> FreePlayEventsSystem::PlayAsync(const AbstractFreePlayEventConfiguration* config, CancellationToken token) {
    _currentFreePlayEvent = _freePlayEventsFactory->Create(*config);
    _globalActivitiesStorage->SetFreePlayEventState(true);
    _progressService->ActivateFreePlayEvent();
    // A share of its own keeps the event valid for the bare pointer given to the listeners at the
    // end.
    const std::shared_ptr<IFreePlayEvent> event = _currentFreePlayEvent;
    const FreePlayEventStatus status = co_await event->PlayAsync(token);
    Analytics::FreePlayEventEnded(config->EventName, status);
    if (status == FreePlayEventStatus::Complete) _progressService->CompleteFreePlayEvent();
    _onStopped(event.get(), status);
}

}  // namespace game
