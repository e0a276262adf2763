/*
 * Arms a set of zones, waits until one of them accepts, and later destroys them all. The awaiters
 * live in _armed between the two calls, so each wait must be followed by DisarmAsync before the
 * next one.
 */
#include "game/activities/safehouse/SafeHouseZones.h"

#include <string>
#include <utility>

#include "game/activities/missions/IMissionAcceptAwaiter.h"
#include "game/units/conditions/IConditionConfig.h"

namespace game {

SafeHouseZones::SafeHouseZones(IMissionAcceptAwaiterFactory* acceptAwaiterFactory, const SafeHouseConfig* config)
    : _acceptAwaiterFactory(acceptAwaiterFactory), _points(&config->Points) {}

Task<int> SafeHouseZones::WaitForAnyAsync(std::vector<const ReachPositionLaunchMissionMethodConfig*> zones,
                                          CancellationToken token) {
    static const TrueConditionConfig s_always;
    // Appends to _armed without clearing it. If two old awaiters were still there, the first new
    // zone would be reported as 2 instead of 0.
    for (const ReachPositionLaunchMissionMethodConfig* zone : zones) {
        _armed.push_back(_acceptAwaiterFactory->Create("", s_always, *zone, &_points));
    }
    // The zones that weren't entered stop waiting when this round ends.
    CancellationSource round = CancellationSource::Linked({token});
    std::vector<Task<std::string>> waits;
    std::vector<CoroutineResult*> results;
    for (const auto& zone : _armed) {
        waits.push_back(zone->WaitUntilAcceptAsync(round.Token()));
        results.push_back(&waits.back().Shared());
    }
    const int entered = co_await WhenAnyOf(results);
    round.Cancel();
    // Nobody reads the results of these waits any more, as the index is already known.
    for (Task<std::string>& wait : waits) wait.Forget();
    co_return entered;
}

Task<> SafeHouseZones::DisarmAsync(CancellationToken token) {
    // Empties _armed before the first suspension, while the local list keeps the awaiters alive
    // until they are destroyed.
    const std::vector<std::shared_ptr<IMissionAcceptAwaiter>> armed = std::exchange(_armed, {});
    for (const auto& zone : armed) co_await zone->DestroyAsync(token);
}

}  // namespace game
