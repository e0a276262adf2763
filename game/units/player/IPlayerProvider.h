#pragma once
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IUnit;

/// Provides the player's unit.
class IPlayerProvider {
public:
    virtual ~IPlayerProvider() = default;
    virtual Event<IUnit*>& OnSpawnPlayer() = 0;
    virtual IUnit* Player() const = 0;  // nullptr before the first spawn
    virtual bool IsPlayerExist() const = 0;
    virtual Task<Ref<IUnit>> GetPlayerAsync(CancellationToken token) = 0;  // waits until there is one
};

}  // namespace game
