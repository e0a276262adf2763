#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "game/activities/freeplay/FreePlayEventAbstract.h"
#include "game/activities/freeplay/RamCarEventConfiguration.h"
#include "game/units/factory/BaseNpcBlueprint.h"

namespace engine {
struct Contact;
}

namespace game {

class ICarAI;
class ICarPool;
class ICrimeStarsSystem;
class IPlayerProvider;
class ISearchRoadObjectsService;
class IUnit;
class IUnitFactory;
class IVehicle;
class SignalBus;
struct SubtractUnitHealthSignal;

struct RamCarEventServices {
    game::SignalBus* SignalBus;
    ICarPool* CarPool;
    IUnitFactory* UnitFactory;
    IPlayerProvider* PlayerProvider;
    ISearchRoadObjectsService* SearchRoadObjectsService;
    ICrimeStarsSystem* CrimeStarsSystem;
};

/// Cars with armed people come out of a crossing's side streets and ram the player's car.
class RamCarEvent final : public FreePlayEventAbstract<RamCarEventConfiguration> {
public:
    RamCarEvent(const RamCarEventServices& services, const RamCarEventConfiguration& config);
    Task<FreePlayEventStatus> PlayAsync(CancellationToken token) override;

private:
    struct SpawnedCar {
        Ref<ICarAI> Car;
        float LeaveTimer;  // s
        Subscription Collisions;
    };

    IUnit& Player() const;
    const IVehicle* PlayersVehicle() const;  // nullptr if he is on foot
    bool NeedWaitStartEvent() const;
    void OnIsInVehicleChanged(IVehicle* vehicle, bool isInVehicle);
    void OnDead() { Status = FreePlayEventStatus::PlayerDeath; }
    Task<> EventLoop(CancellationToken token);
    Task<> TrySpawnCarsAsync(Vector3 crossing, std::vector<Vector3> directions);  // of the roads from the crossing
    void SpawnCar(const CarWithPassengers& wanted, Vector3 crossing, Vector3 way, float speedFactor);
    bool EventStatusIsActive();
    void CheckStatusBeforeRam();
    void CheckStatusAfterRam();
    void UpdateCars();
    bool UpdateCar(SpawnedCar& spawned);           // false: nobody is driving it any more
    bool IsBesidePlayer(const ICarAI& car) const;  // if he is driving, only a slow car
    void CarOnCollision(IVehicle* vehicle, const Contact& collision);
    void SubtractEnemyHealth(const SubtractUnitHealthSignal& signal);
    void Clear();

    const RamCarEventServices _services;
    Subscriptions _subscriptions;
    std::vector<SpawnedCar> _spawnedCars;
    std::vector<Ref<IUnit>> _spawnedUnits;
    BaseNpcBlueprint _npcBlueprint;
    float _despawnTimer;           // s
    float _inVehicleSeatTime = 0;  // game time when the player got in
    bool _wasCarRam = false, _wasCarFight = false, _wasWeaponFight = false;
};

}  // namespace game
