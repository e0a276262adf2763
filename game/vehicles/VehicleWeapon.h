#pragma once
#include <string>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/loop/Routine.h"
#include "game/units/attributes/DamageAttribute.h"
#include "game/vehicles/IVehicleWeapon.h"
#include "game/vehicles/seats/AbstractSeatPlaceModule.h"

namespace engine {
class RigidBody;
}

namespace game {

class IGameEventTrackSystem;
class IPlayerTransformFollower;
class PoolsStorage;
class SignalBus;

/// A gun on a vehicle: keeps firing for as long as its user wants.
class VehicleWeapon : public AbstractSeatPlaceModule, public IVehicleWeapon {
public:
    void Construct(SignalBus* signalBus, IGameEventTrackSystem* gameEventTrackSystem, PoolsStorage* poolsStorage);

    const std::string& Name() const override;
    bool Active() const override { return AbstractSeatPlaceModule::Active(); }
    IUnit* Owner() const override { return AbstractSeatPlaceModule::Owner(); }
    Vector3 AimedPlace() const override;
    Event<>& OnShoot() override { return _onShoot; }
    Event<float>& OnStartReload() override { return _onStartReload; }

protected:
    void OnOccupied(bool isOccupied) override;

private:
    Routine FireRoutine();
    void Shoot();
    void ShowShot();

    Ref<RigidBody> _rigidBody;  // takes the recoil; may be missing
    float _reloadDuration = 1;  // s between two shots
    float _damage = 0;
    std::string _effectTag;  // of hits
    int _hitLayers = 0;      // layer mask
    std::vector<std::string> _ignoreTags;
    float _recoilForce = 0;  // m/s
    std::vector<DamageAttribute> _damageAttributes;
    Ref<Transform> _projectileEmitter, _muzzleFlashEmitter;
    std::string _soundEffectKey, _projectileKey, _muzzleFlashEffectKey;
    SignalBus* _signalBus = nullptr;
    IGameEventTrackSystem* _gameEventTrackSystem = nullptr;
    PoolsStorage* _poolsStorage = nullptr;
    Routine _firing;
    Event<> _onShoot;
    Event<float> _onStartReload;

    DESCRIBED(VehicleWeapon)
};

class VehicleWeaponSystem : public Component, public IVehicleWeaponSystem {
public:
    std::span<IVehicleWeapon* const> VehicleWeapons() const override { return _weapons; }
    IVehicleWeapon* GetVehicleWeapon(IUnit* owner) const override;

protected:
    void OnCreated() override;

private:
    std::vector<Ref<VehicleWeapon>> _vehicleWeapons;  // if empty, all below it
    std::vector<IVehicleWeapon*> _weapons;

    DESCRIBED(VehicleWeaponSystem)
};

/// Points a gun where the player is looking.
class TurretSeatPlace : public AbstractSeatPlaceModule {
public:
    void Construct(IPlayerTransformFollower* playerTransformFollower) {
        _playerTransformFollower = playerTransformFollower;
    }

protected:
    void OnUpdate() override;

private:
    Ref<Transform> _horizontalAimTransform, _verticalAimTransform;
    Vector2 _minMaxPitch{-5, 45};                      // degrees, up
    float _horizontalSpeed = 60, _verticalSpeed = 45;  // degrees per second
    float _verticalAimOffset = 10;                     // degrees, when looking straight ahead
    IPlayerTransformFollower* _playerTransformFollower = nullptr;

    DESCRIBED(TurretSeatPlace)
};

}  // namespace game
