#pragma once
#include "engine/base/ReactiveCollection.h"
#include "engine/base/Vector.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class IAimTarget {
public:
    virtual ~IAimTarget() = default;
    virtual engine::Transform* Transform() const = 0;
    virtual Vector3 AimPoint() const = 0;
    virtual bool IsValid() const = 0;                                           // it can be aimed at now
    virtual float GetAimPriority(float distanceWeight, float angleWeight) = 0;  // higher is better
};

/// All possible targets that aren't units.
class IDestroyableProvider {
public:
    virtual ~IDestroyableProvider() = default;
    virtual IReadOnlyReactiveCollection<IAimTarget*>& ActiveAimTargets() = 0;
    virtual void AddAimTarget(IAimTarget* target) = 0;
    virtual void RemoveAimTarget(IAimTarget* target) = 0;
};

}  // namespace game
