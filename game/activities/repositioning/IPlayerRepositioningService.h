#pragma once
#include <optional>

#include "engine/base/Delegate.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"
#include "game/activities/safehouse/SafeHouseConfig.h"

namespace game {
using namespace engine;

struct MissionPointConfig;
struct SceneId;

class IPlayerRepositioningConfiguration {
public:
    virtual ~IPlayerRepositioningConfiguration() = default;
    /// The nearest one without enemies; for a new player the first.
    virtual const MissionPointConfig* GetSpawnPoint(const SceneId& sceneId, std::optional<Vector3> from) const = 0;
};
class ILastPlaceProvider {
public:
    virtual ~ILastPlaceProvider() = default;
    virtual std::optional<Vector3> LastPlace() const = 0;  // where the hero last was in the streets
    virtual bool IsAway() const = 0;                       // he is somewhere else now
};
class IPlayerRepositioningService {
public:
    virtual ~IPlayerRepositioningService() = default;
    virtual Task<bool> TryMoveToSpawnPoint() = 0;
    virtual Task<bool> TryMoveToClosestChallengeRespawnPoint() = 0;
    virtual Task<> MoveToSafeHouse(SafeHouseEnterReason reason) = 0;
    virtual Task<> MoveFromSafeHouseToCity(SafeHouseExitReason reason) = 0;
    virtual void MoveToPoint(Vector3 position, Quaternion rotation) = 0;
    /// Behind a black screen, together with his car; a dead player is revived. `inTheDark` is called before he moves.
    /// Ends when the picture comes back.
    virtual Task<> JumpToPoint(Vector3 position, Quaternion rotation, Delegate<void()> inTheDark = nullptr) = 0;
    /// The same, unless he is there already. Somebody who isn't in play yet is put there at once, as the screen is
    /// still black.
    virtual Task<> BringToPoint(Vector3 position, Quaternion rotation, Delegate<void()> inTheDark = nullptr) = 0;
    virtual void SetCameraLookToPoint(Vector3 position, Quaternion lookRotation) = 0;
};

}  // namespace game
