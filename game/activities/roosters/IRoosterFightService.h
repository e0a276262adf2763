#pragma once
#include <string>

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

class RoosterObject;
struct GameObjectAssetId;

/// A fight between two roosters. Only one takes place at a time.
class IRoosterFightService {
public:
    virtual ~IRoosterFightService() = default;
    virtual RoosterObject* PlayerRooster() const = 0;  // nullptr outside a fight
    virtual RoosterObject* EnemyRooster() const = 0;   // nullptr outside a fight
    virtual bool IsFightStart() const = 0;
    virtual void SetIsFightStart(bool isStarted) = 0;
    virtual void CreateArena(const GameObjectAssetId& assetId, Vector3 position, Quaternion rotation) = 0;
    virtual RoosterObject* CreateRooster(const std::string& id, Vector3 position, Quaternion rotation,
                                         Vector3 arenaCenter, float arenaRadius, bool isPlayer) = 0;
    virtual void StartFight() = 0;  // shows the fight's screen and its countdown
    virtual void SetupCamera(Vector3 position, Quaternion rotation) = 0;
    virtual void ClearChallenge() = 0;    // back to the battle screen
    virtual void DestroyChallenge() = 0;  // removes everything that belongs to the fight
};
class IRoosterFactory {
public:
    virtual ~IRoosterFactory() = default;
    virtual SceneObject* CreateArena(const SceneObject& arena, Vector3 position, Quaternion rotation) = 0;
    virtual RoosterObject* CreateRooster(const std::string& id, Vector3 position, Quaternion rotation) = 0;
};

}  // namespace game
