#include "game/vehicles/VehicleWeapon.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/camera/IPlayerTransformFollower.h"
#include "game/common/SignalBus.h"
#include "game/common/pools/PoolsStorage.h"
#include "game/common/settings/DevelopmentSettings.h"
#include "game/common/settings/DevelopmentSettingsPresets.h"
#include "game/common/signals/Signals.h"
#include "game/units/IUnit.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/shooting/weapon/TestProjectile.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE_DERIVED(VehicleWeapon, AbstractSeatPlaceModule, _rigidBody, _reloadDuration, _damage, _effectTag, _hitLayers,
                 _ignoreTags, _recoilForce, _damageAttributes, _projectileEmitter, _muzzleFlashEmitter, _soundEffectKey,
                 _projectileKey, _muzzleFlashEffectKey)
DESCRIBE(VehicleWeaponSystem, _vehicleWeapons)
DESCRIBE_DERIVED(TurretSeatPlace, AbstractSeatPlaceModule, _horizontalAimTransform, _verticalAimTransform, _minMaxPitch,
                 _horizontalSpeed, _verticalSpeed, _verticalAimOffset)

// ---- the gun

void VehicleWeapon::Construct(SignalBus* signalBus, IGameEventTrackSystem* gameEventTrackSystem,
                              PoolsStorage* poolsStorage) {
    _signalBus = signalBus;
    _gameEventTrackSystem = gameEventTrackSystem;
    _poolsStorage = poolsStorage;
}

const std::string& VehicleWeapon::Name() const { return Object().Name(); }

void VehicleWeapon::OnOccupied(bool isOccupied) {
    _firing.Stop();
    AbstractSeatPlaceModule::OnOccupied(isOccupied);
    if (IsActiveAndEnabled()) _firing = StartRoutine(FireRoutine());
}

Routine VehicleWeapon::FireRoutine() {
    while (IsEnabled() && Owner() != nullptr) {
        if (Owner()->State()->VehicleInput().Attack) {
            Shoot();
            co_await Seconds{_reloadDuration};
        }
        co_await NextFrame{};
    }
}

void VehicleWeapon::Shoot() {
    if (!_projectileEmitter || _poolsStorage == nullptr) return;
    auto* projectile = _poolsStorage->RetrieveElement<TestProjectile>(_projectileKey);
    if (projectile == nullptr) return;
    DamageObject* hit = DamageObject::Instantiate();
    hit->TemporaryData().Inflictor = Owner();
    hit->TemporaryData().Priority = 1;
    hit->data.damage = _damage;
    hit->data.Attributes.insert(hit->data.Attributes.end(), _damageAttributes.begin(), _damageAttributes.end());
    if (!_effectTag.empty()) {
        hit->effects.showFX = true;
        hit->effects.effect = EffectSelector{_effectTag};
    }
    if (Owner()->IsPlayer()) hit->data.damage *= DevelopmentSettings::Weapon().weaponDamageMultiplier;
    projectile->Construct(_signalBus, _gameEventTrackSystem);
    projectile->Shoot(Owner(), _projectileEmitter->Position(), _projectileEmitter->Forward(), hit, &GetTransform(),
                      _hitLayers, _ignoreTags);
    if (_rigidBody && _muzzleFlashEmitter) {
        _rigidBody->AddForceAt(-_muzzleFlashEmitter->Forward() * _recoilForce, _muzzleFlashEmitter->Position(),
                               ForceMode::VelocityChange);
    }
    ShowShot();
    if (_signalBus != nullptr) _signalBus->Fire(UnitShootSignal{Owner()});  // people run from it, as from any gun
    _onShoot();
    _onStartReload(_reloadDuration);
}

Vector3 VehicleWeapon::AimedPlace() const {
    constexpr float Range = 300;  // m; farther places look the same
    const Transform& barrel = _projectileEmitter ? *_projectileEmitter : GetTransform();
    RayHit hit;
    const bool isSomethingThere =
        Physics::Raycast(barrel.Position(), barrel.Forward(), Range, static_cast<std::uint32_t>(_hitLayers), {&hit, 1},
                         Triggers::Ignore) > 0;
    return isSomethingThere ? hit.Point : barrel.Position() + barrel.Forward() * Range;
}

void VehicleWeapon::ShowShot() {
    if (!_muzzleFlashEmitter) return;
    if (!_soundEffectKey.empty()) GlobalAudioPlayer::PlaySFXAtPosition(_soundEffectKey, GetTransform().Position());
    if (_muzzleFlashEffectKey.empty()) return;
    _poolsStorage->RetrieveElement<MuzzleFlashEffect>(_muzzleFlashEffectKey, [this](MuzzleFlashEffect* flash) {
        if (flash->attachToEmitter) flash->AttachTo(_muzzleFlashEmitter.Get());
        flash->GetTransform().SetPose(_muzzleFlashEmitter->Position(), _muzzleFlashEmitter->Rotation());
    });
}

// ---- all weapons of a vehicle

void VehicleWeaponSystem::OnCreated() {
    if (_vehicleWeapons.empty()) {
        for (VehicleWeapon* weapon : Object().GetAllInChildren<VehicleWeapon>(true))
            _vehicleWeapons.emplace_back(weapon);
    }
    for (const Ref<VehicleWeapon>& weapon : _vehicleWeapons) {
        if (weapon) _weapons.push_back(weapon.Get());
    }
}
IVehicleWeapon* VehicleWeaponSystem::GetVehicleWeapon(IUnit* owner) const {
    const auto found = std::ranges::find_if(_weapons, [owner](const auto* weapon) { return weapon->Owner() == owner; });
    return found == _weapons.end() ? nullptr : *found;
}

// ---- the turret

void TurretSeatPlace::OnUpdate() {
    if (_playerTransformFollower == nullptr) return;
    const Vector3 input = _playerTransformFollower->InputContribution();
    const auto turn = [](const Ref<Transform>& part, Quaternion target, float speed) {
        if (part) part->SetLocalRotation(RotateTowards(part->LocalRotation(), target, speed * Clock::Delta()));
    };
    turn(_horizontalAimTransform, AngleAxis(input.y, {0, 1, 0}), _horizontalSpeed);
    const float tilt = Clamp(_verticalAimOffset - input.x, _minMaxPitch.x, _minMaxPitch.y);
    turn(_verticalAimTransform, AngleAxis(tilt, {-1, 0, 0}), _verticalSpeed);
}

}  // namespace game
