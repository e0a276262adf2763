#pragma once
#include <memory>
#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Cancellation.h"
#include "game/Features/Crime/ICrime.h"
#include "game/Infrastructure/INeedInitialize.h"

namespace game {

class ICrimeConfigurations;
class ICrimeRepository;
class IPlayerProvider;
class SignalBus;
class TestWeapon;
struct CarExplosionSignal;
struct ExplosionSignal;
struct ProjectileHitSignal;
struct SubtractUnitHealthSignal;
struct UnitDeathSignal;
struct UnitShootSignal;
struct VehicleTheftSignal;

class ICrimeObserver {
public:
    virtual ~ICrimeObserver() = default;
};

/// Makes crimes of what happens in the city.
class CrimeObserver final : public Implements<ICrimeObserver, INeedInitialize, IDisposable> {
public:
    static constexpr int MaxShootTrajectoryCrimeAmount = 10;
    static constexpr float ShootTrajectoryCrimeStep = 10;  // m

    CrimeObserver(SignalBus* signalBus, IPlayerProvider* playerProvider, ICrimeRepository* crimeRepository,
                  ICrimeConfigurations* crimeConfigurations);
    void Initialize() override;
    void Dispose() override;
    /// Where the way of a bullet frightens people, from the hit back to the shooter.
    static std::vector<Vector3> GetTrajectoryPositions(Vector3 startPosition, Vector3 hitPoint);

private:
    Task<> Begin();
    void OnPlayerEquipWeapon(TestWeapon* weapon);
    void OnSubtractUnitHealth(const SubtractUnitHealthSignal& signal);
    void OnUnitDeath(const UnitDeathSignal& signal);
    void OnUnitShoot(const UnitShootSignal& signal);
    void OnExplosion(const ExplosionSignal& signal);
    void OnCarExplosion(const CarExplosionSignal& signal);
    void OnProjectileHit(const ProjectileHitSignal& signal);
    void OnVehicleTheft(const VehicleTheftSignal& signal);
    void Register(CrimeType type, IUnit* criminal, std::shared_ptr<ICrimePosition> position, int targetHash,
                  const CrimeMetadata& metadata = {});

    SignalBus* _signalBus;
    IPlayerProvider* _playerProvider;
    ICrimeRepository* _crimeRepository;
    ICrimeConfigurations* _crimeConfigurations;
    IUnit* _player = nullptr;
    CancellationSource _cancellation;
};

}  // namespace game
