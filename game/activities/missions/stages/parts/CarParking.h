#pragma once

namespace game {

class IMissionPointProvider;
class IUnit;
struct MissionPointId;

/// Where the player's car waits while he is busy elsewhere.
struct CarParking {
    /// On foot he needs no place.
    static void ExitAndPark(IUnit* player, const IMissionPointProvider& points, const MissionPointId& place);
};

}  // namespace game
