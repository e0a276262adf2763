#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"

namespace game {
using namespace engine;

class IHeroesSquadService;
class ISignalObservable;
class IUnit;
class IUnitFactory;
struct CharacterObtainedSignal;
struct UnitDeathSignal;

/// Copies the played hero's health to the squad; new heroes join it while there is room.
class HeroSquadMediator final : public Implements<INeedInitialize, IDisposable> {
public:
    HeroSquadMediator(IHeroesSquadService* heroesSquadService, IUnitFactory* unitFactory,
                      ISignalObservable* gameSignalBus)
        : _heroesSquadService(heroesSquadService), _unitFactory(unitFactory), _gameSignalBus(gameSignalBus) {}
    void Initialize() override;
    void Dispose() override;

private:
    void FollowUnit(IUnit* unit);
    void LeaveUnit(IUnit* unit);
    void CopyHealth();
    void OnUnitDeath(const UnitDeathSignal& signal);
    void OnCharacterObtained(const CharacterObtainedSignal& signal);

    IHeroesSquadService* _heroesSquadService;
    IUnitFactory* _unitFactory;
    ISignalObservable* _gameSignalBus;
    Subscriptions _unitListeners;
    Ref<IUnit> _currentUnit;
    Subscriptions _subscriptions;
};

}  // namespace game
