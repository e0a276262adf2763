#pragma once
#include "game/city/population/AbstractDynamicObjectGroup.h"

namespace game {

class ICarAI;
class ICarTrafficService;
class ICityCrowdService;
class INightButterflyService;
class IUnit;

/// People created and taken back by a service. Deactivating one of them also removes him from the group.
template <class Service> class UnitDynamicObjectGroup : public AbstractDynamicObjectGroup<IUnit> {
public:
    UnitDynamicObjectGroup(Service* service, DynamicObjectGroupConfig* config, IGridCellProvider* gridCellProvider,
                           IDayNightCycle* dayNightCycle)
        : AbstractDynamicObjectGroup(config, gridCellProvider, dayNightCycle), _service(service) {}

protected:
    bool MayGo(const IUnit& unit) const override;
    void DisableDynamicObjectReference(IUnit* unit) override;
    void OnInsert(IUnit* unit) override;
    void OnExclude(IUnit* unit) override;
    Vector3 GetPosition(const IUnit& unit) const override;
    IUnit* TrySpawnLinkedObjectOnSegments(std::span<const std::shared_ptr<ISpawnAreaSegment>> segments,
                                          bool isCovered) override;

private:
    void Watch(IUnit* unit);
    void UnitSetActiveState(IUnit* unit, bool isActive);

    Service* _service;
};

class NpcDynamicObjectGroup final : public UnitDynamicObjectGroup<ICityCrowdService> {
public:
    using UnitDynamicObjectGroup::UnitDynamicObjectGroup;
    auto Npc() const { return LinkedObjects(); }

protected:
    bool IsAbandoned(const IUnit& unit) const override;
    float AbandonedTime() const override { return 3; }
};
/// People who can be hired on the street.
class ProstituteDynamicObjectGroup final : public UnitDynamicObjectGroup<INightButterflyService> {
public:
    using UnitDynamicObjectGroup::UnitDynamicObjectGroup;

protected:
    GridCellGroupState GetCellStateAvailableForSpawn() const override { return GridCellGroupState::Active; }
};

/// The traffic, with its drivers.
class CarDynamicObjectGroup final : public AbstractDynamicObjectGroup<ICarAI> {
public:
    CarDynamicObjectGroup(ICarTrafficService* carTrafficService, ICityCrowdService* cityCrowdService,
                          DynamicObjectGroupConfig* config, IGridCellProvider* gridCellProvider,
                          IDayNightCycle* dayNightCycle)
        : AbstractDynamicObjectGroup(config, gridCellProvider, dayNightCycle),
          _carTrafficService(carTrafficService),
          _cityCrowdService(cityCrowdService) {}
    auto Cars() const { return LinkedObjects(); }

protected:
    float LockCellCooldown() const override { return 2.5f; }
    bool MayGo(const ICarAI& car) const override;
    bool IsAbandoned(const ICarAI& car) const override;
    float AbandonedTime() const override { return 25; }
    void DisableDynamicObjectReference(ICarAI* car) override;
    void OnInsert(ICarAI* car) override;
    Vector3 GetPosition(const ICarAI& car) const override;
    ICarAI* TrySpawnLinkedObjectOnSegments(std::span<const std::shared_ptr<ISpawnAreaSegment>> segments,
                                           bool isCovered) override;

private:
    ICarTrafficService* _carTrafficService;
    ICityCrowdService* _cityCrowdService;
};

}  // namespace game
