/*
 * Keeps the places where a dead player may respawn and finds the one nearest to him. A place is
 * recognised by its exact position, so the same coordinates must be used to add, keep and remove
 * it. A place marked for a loser can still be found until ForgetLoser deletes it, unless adding it
 * again clears the mark.
 */
#include "game/activities/revival/PlayerRespawnPositionStorage.h"

#include <algorithm>
#include <limits>

#include "engine/base/Geometry.h"
#include "game/common/Binding.h"

namespace game {

BINDING(PlayerRespawnPositionStorage) { builder.BindInterfacesTo<PlayerRespawnPositionStorage>(); }

void PlayerRespawnPositionStorage::AddRespawn(Vector3 position, Quaternion rotation) {
    if (SpawnPoint* known = Find(position)) {
        // The place is wanted again, so ForgetLoser must no longer delete it.
        known->IsForLoser = false;
    } else {
        _spawnPoints.push_back({position, rotation});
    }
}
void PlayerRespawnPositionStorage::RemoveRespawn(Vector3 position) {
    std::erase_if(_spawnPoints, [&](const SpawnPoint& point) { return point.Position == position; });
}
void PlayerRespawnPositionStorage::KeepForLoser(Vector3 position) {
    // An unknown position is ignored.
    if (SpawnPoint* known = Find(position)) known->IsForLoser = true;
}
void PlayerRespawnPositionStorage::ForgetLoser() {
    std::erase_if(_spawnPoints, [](const SpawnPoint& point) { return point.IsForLoser; });
}
PlayerRespawnPositionStorage::SpawnPoint* PlayerRespawnPositionStorage::Find(Vector3 position) {
    const auto point = std::ranges::find(_spawnPoints, position, &SpawnPoint::Position);
    // The pointer must not be kept, as adding or erasing places can invalidate it.
    return point == _spawnPoints.end() ? nullptr : &*point;
}

bool PlayerRespawnPositionStorage::TryGetClosest(Vector3 playerPosition, Vector3& position,
                                                 Quaternion& rotation) const {
    position = Vector3{0};
    rotation = Quaternion{1, 0, 0, 0};
    float closest = std::numeric_limits<float>::infinity();
    for (const SpawnPoint& point : _spawnPoints) {
        // Squared distances sort like real ones: places 3 and 5 away give 9 and 25, so the one 3
        // away wins. The infinite start value lets the first place be taken.
        const float distance = SquaredLength(point.Position - playerPosition);
        if (distance > closest) continue;  // the last one wins a tie
        closest = distance;
        position = point.Position;
        rotation = point.Rotation;
    }
    return HasSpawnPoint();
}

}  // namespace game
