/*
 * Lets other game code put hireable people on the street, take them off it again and follow how
 * many are hired.
 */
#pragma once
#include <memory>
#include <span>

#include "engine/base/ReactiveProperty.h"

namespace game {
using namespace engine;

class ISpawnAreaSegment;
class IUnit;

class INightButterflyService {
public:
    virtual ~INightButterflyService() = default;
    // Read-only for callers: they can watch the number but not set it.
    virtual IReadOnlyReactiveProperty<int>& HiredAmount() = 0;
    virtual IUnit* TrySpawn(std::span<const std::shared_ptr<ISpawnAreaSegment>> spawnSegments,
                            bool isCovered) = 0;  // nullptr: no room
    virtual void Insert(IUnit* unit) = 0;
    virtual void Release(IUnit* unit) = 0;  // something else controls it now
    virtual void Remove(IUnit* unit) = 0;
};

}  // namespace game
