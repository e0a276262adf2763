/*
 * Declares how places to respawn are offered, how one is picked, and how a dead player is asked to
 * go on. Places are identified by their position, and one kept for a loser stays until
 * ForgetLoser.
 */
#pragma once
#include "engine/base/Quaternion.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IPlayerRespawnPositionStorage {
public:
    virtual ~IPlayerRespawnPositionStorage() = default;
    virtual void AddRespawn(Vector3 position, Quaternion rotation) = 0;
    virtual void RemoveRespawn(Vector3 position) = 0;
    virtual void KeepForLoser(Vector3 position) = 0;  // the stage has ended; if the player lost it, he respawns there
};
class IPlayerRespawnPositionProvider {
public:
    virtual ~IPlayerRespawnPositionProvider() = default;
    virtual bool HasSpawnPoint() const = 0;
    // Without a known place it returns false, and the outputs are then the origin and no rotation.
    virtual bool TryGetClosest(Vector3 playerPosition, Vector3& position, Quaternion& rotation) const = 0;
    virtual void ForgetLoser() = 0;  // the loser is back
};
class IReviveCharacterService {
public:
    virtual ~IReviveCharacterService() = default;
    // True means the player goes on, false that he starts again. Cancellation ends the task with
    // an exception.
    virtual Task<bool> TryRespawnAsync(CancellationToken token) = 0;
};

}  // namespace game
