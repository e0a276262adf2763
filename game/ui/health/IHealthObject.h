#pragma once
#include <memory>

#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Vector.h"
#include "engine/container/EntryPoints.h"

namespace game {
using namespace engine;

class IAimTarget;
class ICarAI;
class IUnit;

enum class HealthObjectKind { Unit, Vehicle, Barrel };

/// Something with a health bar over it.
class IHealthObject : public IDisposable {
public:
    virtual HealthObjectKind Kind() const = 0;
    virtual IReadOnlyReactiveProperty<Vector3>& Position() = 0;  // of the bar, in the world
    virtual IReadOnlyReactiveProperty<float>& MaxHealth() = 0;
    virtual IReadOnlyReactiveProperty<float>& CurrentHealth() = 0;
    virtual IReadOnlyReactiveProperty<bool>& IsActive() = 0;
    virtual IReadOnlyReactiveProperty<bool>& IsInvisible() = 0;
    virtual void StoreListener(Subscription listener) = 0;  // ended along with this object
    virtual void Update() = 0;
};
class IHealthObjectFactory {
public:
    virtual ~IHealthObjectFactory() = default;
    virtual std::shared_ptr<IHealthObject> Create(IUnit* unit) = 0;
    virtual std::shared_ptr<IHealthObject> Create(ICarAI* carAI) = 0;
    virtual std::shared_ptr<IHealthObject> Create(IAimTarget* aimTarget) = 0;
};
class IHealthObjectProvider {
public:
    virtual ~IHealthObjectProvider() = default;
    virtual IReadOnlyReactiveCollection<std::shared_ptr<IHealthObject>>& ObjectsWithHealth() = 0;
};
class IHealthObjectStorage {
public:
    virtual ~IHealthObjectStorage() = default;
    virtual void Add(std::shared_ptr<IHealthObject> healthObject) = 0;
    virtual void Remove(std::shared_ptr<IHealthObject> healthObject) = 0;  // and ends it
};

}  // namespace game
