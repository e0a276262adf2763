#pragma once
#include <vector>

#include "engine/container/Implements.h"
#include "game/activities/revival/IReviveCharacterService.h"

namespace game {

/// Where the current stage of a mission wants a dead player to respawn.
class PlayerRespawnPositionStorage final
    : public Implements<IPlayerRespawnPositionStorage, IPlayerRespawnPositionProvider> {
public:
    void AddRespawn(Vector3 position, Quaternion rotation) override;  // a known place keeps its rotation
    void RemoveRespawn(Vector3 position) override;
    void KeepForLoser(Vector3 position) override;
    void ForgetLoser() override;
    bool HasSpawnPoint() const override { return !_spawnPoints.empty(); }
    bool TryGetClosest(Vector3 playerPosition, Vector3& position, Quaternion& rotation) const override;

private:
    struct SpawnPoint {
        Vector3 Position;
        Quaternion Rotation;
        bool IsForLoser = false;  // its stage has ended
    };
    SpawnPoint* Find(Vector3 position);

    std::vector<SpawnPoint> _spawnPoints;
};

}  // namespace game
