#pragma once
#include <memory>
#include <vector>

#include "engine/base/Lifetime.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/activities/missions/configurations/MissionPointProvider.h"
#include "game/activities/safehouse/SafeHouseConfig.h"

namespace game {
using namespace engine;

class IMissionAcceptAwaiter;
class IMissionAcceptAwaiterFactory;

/// Zones of the safe house that wait for the player at the same time. They stay armed after he has entered one, until
/// the caller disarms them.
class SafeHouseZones final : public Lifetime {
public:
    SafeHouseZones(IMissionAcceptAwaiterFactory* acceptAwaiterFactory, const SafeHouseConfig* config);

    /// Returns the index of the first zone that is entered.
    Task<int> WaitForAnyAsync(std::vector<const ReachPositionLaunchMissionMethodConfig*> zones,
                              CancellationToken token);
    Task<> DisarmAsync(CancellationToken token);
    const IMissionPointProvider& Points() const { return _points; }

private:
    IMissionAcceptAwaiterFactory* _acceptAwaiterFactory;
    MissionPointProvider _points;
    std::vector<std::shared_ptr<IMissionAcceptAwaiter>> _armed;
};

}  // namespace game
