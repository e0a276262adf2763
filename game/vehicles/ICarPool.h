#pragma once
#include "engine/base/Event.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

struct CarConfiguration;
class ICarAI;

class ICarFactory {
public:
    virtual ~ICarFactory() = default;
    virtual Event<ICarAI*>& OnCarSpawn() = 0;  // fires for each new car when it is ready for use
    virtual ICarAI* Spawn(const CarConfiguration& carConfiguration) = 0;
};
class ICarPool {
public:
    virtual ~ICarPool() = default;
    virtual Event<ICarAI*>& OnCarRetrieve() = 0;
    virtual Task<> Prewarm(const CarConfiguration& carConfiguration, int amount) = 0;
    virtual ICarAI* Retrieve(const CarConfiguration& carConfiguration) = 0;  // not placed yet: initialise it
    virtual ICarAI* Retrieve(const CarConfiguration& carConfiguration, Vector3 position, Quaternion rotation) = 0;
    virtual void Return(ICarAI* car) = 0;
    virtual bool IsFree(const CarConfiguration& carConfiguration) const = 0;  // one is waiting to be reused
    /// There are so many that the caller should prefer another kind if one is free.
    virtual bool HasMany(const CarConfiguration& carConfiguration) const = 0;
};

}  // namespace game
