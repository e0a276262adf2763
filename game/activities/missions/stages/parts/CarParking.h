#pragma once

namespace game {

class IMissionPointProvider;
class IUnit;
struct MissionPointId;

/// Parks the player's car while he is busy elsewhere.
struct CarParking {
    /// If he is on foot, nothing is parked.
    static void ExitAndPark(IUnit* player, const IMissionPointProvider& points, const MissionPointId& place);
};

}  // namespace game
