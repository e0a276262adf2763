#pragma once
#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "engine/container/Implements.h"
#include "game/city/police/PassengerDropBehaviourConfig.h"
#include "game/city/police/PoliceSystemConfig.h"

namespace game {

class BlockPost;
class FakeHelicopter;
class IUnit;

/// An officer, a car, a road block or a helicopter currently after the player.
class IPoliceEntity : public std::enable_shared_from_this<IPoliceEntity> {
public:
    virtual ~IPoliceEntity() = default;
    virtual Event<IPoliceEntity*>& OnDeactivated() = 0;  // it no longer belongs to the police
    virtual const PoliceCategoryId& Category() const = 0;
    virtual Vector3 Position() const = 0;
    virtual bool IsOnFoot() const { return false; }
    /// Why the officers in this car don't get out; nullptr: it isn't this one.
    virtual const char* OfficersStayFor(const ICarAI*) const { return nullptr; }
    virtual void Deactivate() = 0;  // returns it to the city
    virtual void Despawn() = 0;     // removes it from the world
    /// The composition's counts for this kind.
    virtual OrderedMap<PoliceCategoryId, int>& CountsIn(PoliceWaveCompositionConfig& composition) const = 0;
};

class IPoliceEntityStorage {
public:
    virtual ~IPoliceEntityStorage() = default;
    virtual void AddEntity(std::shared_ptr<IPoliceEntity> entity) = 0;
};
class IPoliceEntityProvider {
public:
    virtual ~IPoliceEntityProvider() = default;
    virtual Event<>& OnUpdateComposition() = 0;
    virtual const IPoliceWaveComposition& CurrentComposition() const = 0;
    virtual const std::vector<std::shared_ptr<IPoliceEntity>>& EntitySet() const = 0;  // in order of registration
};
class IPoliceEntityRegistry {
public:
    virtual ~IPoliceEntityRegistry() = default;
    virtual void Register(IUnit* unit, const PoliceCategoryId& category) = 0;  // the player is ignored
    virtual void Register(ICarAI* carAI, const PoliceCategoryId& category, DropPassengerBehaviourType dropType) = 0;
    virtual void Register(BlockPost* blockPost, const PoliceCategoryId& category) = 0;
    virtual void Register(FakeHelicopter* helicopter, const PoliceCategoryId& category) = 0;
};

class PoliceEntityStorage final : public Implements<IPoliceEntityStorage, IPoliceEntityProvider> {
public:
    void AddEntity(std::shared_ptr<IPoliceEntity> entity) override;
    Event<>& OnUpdateComposition() override { return _onUpdateComposition; }
    const IPoliceWaveComposition& CurrentComposition() const override { return _currentComposition; }
    const std::vector<std::shared_ptr<IPoliceEntity>>& EntitySet() const override { return _entitySet; }

private:
    void Remove(IPoliceEntity* entity);

    Event<> _onUpdateComposition;
    PoliceWaveCompositionConfig _currentComposition;  // without zeros
    std::vector<std::shared_ptr<IPoliceEntity>> _entitySet;
};

}  // namespace game
