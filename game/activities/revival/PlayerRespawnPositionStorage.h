#pragma once
#include <vector>

#include "engine/container/Implements.h"
#include "game/activities/revival/IReviveCharacterService.h"

namespace game {

/// The places where a mission's stage puts the player back after a defeat.
class PlayerRespawnPositionStorage final
    : public Implements<IPlayerRespawnPositionStorage, IPlayerRespawnPositionProvider> {
public:
    void AddRespawn(Vector3 position, Quaternion rotation) override;  // a known position keeps its rotation
    void RemoveRespawn(Vector3 position) override;
    void KeepForLoser(Vector3 position) override;
    void ForgetLoser() override;
    bool HasSpawnPoint() const override { return !_spawnPoints.empty(); }
    bool TryGetClosest(Vector3 playerPosition, Vector3& position, Quaternion& rotation) const override;

private:
    struct SpawnPoint {
        Vector3 Position;
        Quaternion Rotation;
        bool IsForLoser = false;  // its stage is over
    };
    SpawnPoint* Find(Vector3 position);

    std::vector<SpawnPoint> _spawnPoints;
};

}  // namespace game
