/*
 * Declares the spawner of hireable people and the interface that adds a hired counter to an
 * ordinary street unit spawner. The concrete class keeps an entry for each person it has spawned
 * and changes the counter through their hire events.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/ReactiveProperty.h"
#include "engine/container/Implements.h"
#include "game/city/crowd/StreetUnits.h"
#include "game/units/factory/BaseNpcBlueprint.h"

namespace game {

class IInteractionActionFactory;
class IInteractionTriggerFactory;
class INightButterflyConfiguration;
class IPointsOfInterestStorage;
class IUnitFactory;
class NightButterfly;
class SignalBus;
struct SceneLoadedSignal;

class INightButterflySpawner : public IStreetUnitSpawner {
public:
    virtual IReadOnlyReactiveProperty<int>& HiredAmount() = 0;
};

class NightButterflySpawner final : public Implements<INightButterflySpawner> {
public:
    NightButterflySpawner(IPointsOfInterestStorage* pointsOfInterestStorage, IUnitFactory* unitFactory,
                          INightButterflyConfiguration* configuration, IInteractionActionFactory* actionFactory,
                          IInteractionTriggerFactory* triggerFactory, SignalBus* signalBus);
    IReadOnlyReactiveProperty<int>& HiredAmount() override { return _hiredAmount; }
    IUnit* TrySpawn(const ISpawnAreaSegment& spawnSegment, bool isCovered) override;
    void Return(IUnit* unit) override;

private:
    void OnSceneLoaded(const SceneLoadedSignal& signal);
    // Relies on changes coming in pairs, one gain and then one loss. NpcHireStateWrapper ensures
    // this by dropping repeats, so two hired and one leaving gives 0, 1, 2, 1.
    void OnChangeHireState(bool isHired) { _hiredAmount.SetValue(_hiredAmount.Value() + (isHired ? 1 : -1)); }

    IPointsOfInterestStorage* _pointsOfInterestStorage;
    IUnitFactory* _unitFactory;
    INightButterflyConfiguration* _configuration;
    // Must be given a new unit and position before each spawn, as it still holds those of the last
    // person.
    BaseNpcBlueprint _npcBlueprint;  // shared by all of them
    std::vector<std::shared_ptr<NightButterfly>> _butterflies;
    ReactiveProperty<int> _hiredAmount{0};
    Subscription _sceneLoaded;
};

}  // namespace game
