#pragma once
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/container/Implements.h"
#include "engine/container/Lazy.h"
#include "game/vehicles/ICarPool.h"

namespace engine {
class IObjectResolver;
}

namespace game {

class ICarAIConfigurations;
class ICarTrafficService;
class ICarVehicleManager;
class ICarVehicleProvider;
class ICrimeStarsSystem;
class IGameFeaturesConfiguration;
class INavigationController;
class INpcProvider;
class IPlayerProvider;
class IRoadsSystemService;
class ISignalObserver;
class IUnitFactory;

class CarFactory final : public Implements<ICarFactory> {
public:
    CarFactory(IObjectResolver* resolver, IRoadsSystemService* roadsSystemService,
               ICarVehicleManager* carVehicleManager, IGameFeaturesConfiguration* gameFeaturesConfiguration,
               INpcProvider* npcProvider, ICarAIConfigurations* carAIConfigurations,
               ICrimeStarsSystem* crimeStarsSystem, INavigationController* navigationController,
               IPlayerProvider* playerProvider, ICarVehicleProvider* carVehicleProvider,
               Lazy<ICarTrafficService> carTrafficService)
        : _resolver(*resolver),
          _roadsSystemService(roadsSystemService),
          _carVehicleManager(carVehicleManager),
          _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _npcProvider(npcProvider),
          _carAIConfigurations(carAIConfigurations),
          _crimeStarsSystem(crimeStarsSystem),
          _navigationController(navigationController),
          _playerProvider(playerProvider),
          _carVehicleProvider(carVehicleProvider),
          _carTrafficService(carTrafficService) {}
    Event<ICarAI*>& OnCarSpawn() override { return _onCarSpawn; }
    ICarAI* Spawn(const CarConfiguration& carConfiguration) override;

private:
    IObjectResolver& _resolver;
    IRoadsSystemService* _roadsSystemService;
    ICarVehicleManager* _carVehicleManager;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    INpcProvider* _npcProvider;
    ICarAIConfigurations* _carAIConfigurations;
    ICrimeStarsSystem* _crimeStarsSystem;
    INavigationController* _navigationController;
    IPlayerProvider* _playerProvider;
    ICarVehicleProvider* _carVehicleProvider;
    Lazy<ICarTrafficService> _carTrafficService;  // lazy, as it indirectly creates this factory
    Event<ICarAI*> _onCarSpawn;
};

/// Keeps unused cars far away and switched off. The one waiting longest is reused first.
class CarPool final : public Implements<ICarPool> {
public:
    CarPool(ICarFactory* factory, ISignalObserver* signalObserver, IUnitFactory* unitFactory)
        : _factory(*factory), _signalObserver(*signalObserver), _unitFactory(*unitFactory) {}

    Event<ICarAI*>& OnCarRetrieve() override { return _onCarRetrieve; }
    Task<> Prewarm(const CarConfiguration& carConfiguration, int amount) override;
    ICarAI* Retrieve(const CarConfiguration& carConfiguration) override;
    ICarAI* Retrieve(const CarConfiguration& carConfiguration, Vector3 position, Quaternion rotation) override;
    void Return(ICarAI* car) override;
    bool IsFree(const CarConfiguration& carConfiguration) const override;
    bool HasMany(const CarConfiguration& carConfiguration) const override;

private:
    Task<> Make(const CarConfiguration* carConfiguration, int amount);
    ICarAI* Take(const CarConfiguration& carConfiguration);
    ICarAI* Spawn(const CarConfiguration& carConfiguration);

    ICarFactory& _factory;
    ISignalObserver& _signalObserver;
    IUnitFactory& _unitFactory;
    OrderedMap<const CarConfiguration*, std::vector<ICarAI*>> _pooledCars;
    OrderedMap<const CarConfiguration*, int> _made;
    Event<ICarAI*> _onCarRetrieve;
};

}  // namespace game
