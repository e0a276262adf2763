#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/city/crime/Crime.h"
#include "game/city/crime/CrimeConfigSet.h"
#include "game/city/crime/CrimeIdentity.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/units/IDamagable.h"
#include "game/units/IDamagableMemory.h"
#include "game/units/IUnit.h"
#include "game/units/UnitDeathSignal.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/minds/sensors/ICrimeRepository.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"
#include "game/vehicles/seats/VehicleTheftSignal.h"

namespace game {
namespace {

std::optional<NpcRole> RoleOf(const IUnit* unit) {
    return unit == nullptr || unit->NpcController() == nullptr ? std::nullopt
                                                               : std::optional(unit->NpcController()->Role());
}
const DamageObject* LastDamageOf(const IUnit& unit) {
    return dynamic_cast<const IDamagable&>(unit).DamagableMemory()->LastReceivedDamage();
}

/// Turns events in the city into crimes.
class CrimeObserver final : public Implements<INeedInitialize, IDisposable> {
public:
    CrimeObserver(SignalBus* signalBus, ICrimeRepository* crimeRepository, ICrimeConfigurations* crimeConfigurations,
                  IPlayerProvider* playerProvider, INpcProvider* npcProvider)
        : _signalBus(signalBus),
          _crimeRepository(crimeRepository),
          _crimeConfigurations(crimeConfigurations),
          _playerProvider(playerProvider),
          _npcProvider(npcProvider) {}

    void Initialize() override { ObserveAsync().Forget(); }
    void Dispose() override {
        _crashes.End();
        _subscriptions.Clear();
    }

private:
    Task<> ObserveAsync() {
        _player = co_await _playerProvider->GetPlayerAsync({});
        _subscriptions.Add(_signalBus->Listen<SubtractUnitHealthSignal>({this, &CrimeObserver::OnHurt}));
        _subscriptions.Add(_signalBus->Listen<UnitDeathSignal>({this, &CrimeObserver::OnDeath}));
        _subscriptions.Add(_signalBus->Listen<UnitShootSignal>({this, &CrimeObserver::OnShoot}));
        _subscriptions.Add(_signalBus->Listen<ExplosionSignal>({this, &CrimeObserver::OnExplosion}));
        _subscriptions.Add(_signalBus->Listen<CarExplosionSignal>({this, &CrimeObserver::OnCarExplosion}));
        _subscriptions.Add(_signalBus->Listen<ProjectileHitSignal>({this, &CrimeObserver::OnProjectileHit}));
        _subscriptions.Add(_signalBus->Listen<VehicleTheftSignal>({this, &CrimeObserver::OnTheft}));
        _subscriptions.Add(_signalBus->Listen<DodgedCarSignal>({this, &CrimeObserver::OnDodgedCar}));
        _subscriptions.Add(_player->State()->OnIsInVehicleChanged().Subscribe({this, &CrimeObserver::OnDrive}));
        if (_player->WeaponController() != nullptr) {
            _subscriptions.Add(
                _player->WeaponController()->OnEquipWeapon().Subscribe({this, &CrimeObserver::OnEquipWeapon}));
        }
    }

    void Register(CrimeType type, IUnit* criminal, std::shared_ptr<ICrimePosition> position, int targetHash,
                  const CrimeMetadata& metadata = {}) {
        Crime* crime = Crime::Spawn(type, _crimeConfigurations);
        crime->Metadata() = metadata;
        const bool isForPatrols = type == CrimeType::CarTheft || type == CrimeType::HitByCarNPC;
        crime->Metadata().IsSeenByPatrol =
            isForPatrols && criminal != nullptr && criminal->IsPlayer() && IsSeenByPatrol(position->Position());
        crime->Setup(criminal, std::move(position), targetHash);
        _crimeRepository->RegisterCrime(crime);
    }
    bool IsSeenByPatrol(Vector3 place) const {
        constexpr float Sight = 35;  // m
        constexpr Vector3 Eyes{0, 1.4f, 0};
        return std::ranges::any_of(_npcProvider->ActiveNPC().Items(), [&](const NpcController* npc) {
            if (npc->Role() != NpcRole::Police || npc->Unit()->State()->IsDead()) return false;
            const Vector3 from = npc->Unit()->Body()->Position() + Eyes, way = place + Eyes - from;
            RayHit wall;
            return Length(way) < Sight && Physics::Raycast(from, way, Length(way), MaskOf(Layer::Environment),
                                                           {&wall, 1}, Triggers::Ignore) == 0;
        });
    }
    static std::shared_ptr<ICrimePosition> At(Vector3 position) {
        return std::make_shared<StaticCrimePosition>(position);
    }
    static std::shared_ptr<ICrimePosition> At(const IUnit& unit) { return At(unit.Body()->Position()); }

    void OnEquipWeapon(TestWeapon* weapon) {
        if (weapon == nullptr || _player == nullptr) return;
        Register(CrimeType::ShowGun, _player.Get(), std::make_shared<UnitCrimePosition>(_player.Get()),
                 CrimeIdentity::Of(_player.Get()));
    }
    void OnShoot(const UnitShootSignal& signal) {
        Register(CrimeType::Shoot, signal.Unit, At(*signal.Unit), CrimeIdentity::Of(signal.Unit));
    }
    /// Covers the whole path of the bullet, starting where it hit.
    void OnProjectileHit(const ProjectileHitSignal& signal) {
        constexpr int MaxCrimes = 10;
        constexpr float Step = 10;  // m
        const Vector3 way = signal.StartPosition - signal.HitPoint;
        const float length = glm::length(way);
        const Vector3 direction = length > 0.00001f ? way / length : Vector3{0};
        const int count = RoundHalfEven(length / Step);
        const int hash = CrimeIdentity::Of(signal.Unit);
        if (count < 2) {
            Register(CrimeType::ShootTrajectory, signal.Unit, At(signal.HitPoint + way * 0.5f), hash);
            return;
        }
        const float step = length / static_cast<float>(count);
        for (int i = 0; i < std::min(count, MaxCrimes); ++i) {
            Register(CrimeType::ShootTrajectory, signal.Unit,
                     At(signal.HitPoint + direction * step * static_cast<float>(i)), hash + i);
        }
    }
    void OnExplosion(const ExplosionSignal& signal) {
        if (!signal.IsPlayer) return;
        Register(CrimeType::Explosion, _player.Get(), At(signal.Position), CrimeIdentity::Of(signal.Position));
    }
    /// The player's fault, unless it happened without him: he isn't wanted for cars thrown about by a tornado. People
    /// run from it in any case.
    void OnCarExplosion(const CarExplosionSignal& signal) {
        const RigidBody* body = signal.Vehicle->Rigidbody();
        const IDamagable* car = body == nullptr ? nullptr : body->Object().Get<IDamagable>();
        const bool isOthersFault = car != nullptr && car->DamagableMemory()->LastReceivedDamage() != nullptr &&
                                   !car->DamagableMemory()->IsPlayerAttacker();
        const IVehicleSeatSystem* seats = signal.Vehicle->VehicleSeatSystem();
        const IUnit* driver = seats == nullptr ? nullptr : seats->Driver();
        const NpcRole role = driver == nullptr ? NpcRole::Neutral : RoleOf(driver).value_or(NpcRole::Custom);
        Register(CrimeType::Explosion, isOthersFault ? nullptr : _player.Get(), At(signal.Vehicle->Position()),
                 CrimeIdentity::Of(signal.Vehicle), {role, role, true});
    }
    void OnTheft(const VehicleTheftSignal& signal) {
        if (signal.Driver == nullptr || signal.Driver->IsPlayer() || RoleOf(signal.Driver) == NpcRole::Enemy) return;
        Register(CrimeType::CarTheft, signal.Thief, At(*signal.Driver), CrimeIdentity::Of(signal.Driver),
                 {RoleOf(signal.Driver), {}, false});
    }
    void OnDrive(IVehicle* vehicle, bool isInIt) {
        _crashes.End();
        if (isInIt && vehicle != nullptr) {
            _crashes = vehicle->OnVehicleCollision().Subscribe({this, &CrimeObserver::OnCollision});
        }
    }
    /// People near a crash run away. The police only care if he rams someone and they see it.
    void OnCollision(IVehicle* vehicle, const Contact& contact) {
        constexpr float Crash = 4;  // m/s, the speed lost by the car
        const RigidBody* body = vehicle->Rigidbody();
        if (body == nullptr || glm::length(contact.Impulse) < Crash * body->Mass()) return;
        IUnit* culprit = HasRammed(*body, contact) ? _player.Get() : nullptr;
        Register(CrimeType::HitByCarNPC, culprit, At(vehicle->Position()), CrimeIdentity::Of(vehicle), {{}, {}, true});
    }
    /// Others run away, too.
    void OnDodgedCar(const DodgedCarSignal& signal) {
        const Vector3 place = signal.Vehicle->Position();
        Register(CrimeType::HitByCarNPC, nullptr, At(place), CrimeIdentity::Of(signal.Vehicle));
    }
    static bool HasRammed(const RigidBody& own, const Contact& contact) {
        constexpr float Ramming = 8;  // m/s, his speed before the crash
        const auto* other = contact.OtherBody == nullptr ? nullptr : contact.OtherBody->Object().Get<IVehicle>();
        if (other == nullptr || !other->VehicleSeatSystem()->HasDriver()) return false;
        const Vector3 before = own.Velocity() - contact.Impulse / own.Mass();
        return Dot(before, Normalized(contact.OtherBody->Position() - own.Position())) > Ramming;
    }
    void OnHurt(const SubtractUnitHealthSignal& signal) {
        IUnit& victim = *signal.Unit;
        const DamageObject* damage = LastDamageOf(victim);
        const bool byPlayer = dynamic_cast<const IDamagable&>(victim).DamagableMemory()->IsPlayerAttacker();
        if (damage == nullptr || (byPlayer && (victim.IsPlayer() || RoleOf(&victim) == NpcRole::Enemy))) return;
        const CrimeType type =
            DamageAttributesUtility::HasAttribute(*damage, DamageAttributesUtility::Car)      ? CrimeType::HitByCarNPC
            : DamageAttributesUtility::HasAttribute(*damage, DamageAttributesUtility::Ranged) ? CrimeType::ShootToNPC
                                                                                              : CrimeType::HitNPC;
        Register(type, damage->TemporaryData().Inflictor.Get(), At(victim), CrimeIdentity::Of(&victim),
                 {RoleOf(&victim), {}, false});
    }
    void OnDeath(const UnitDeathSignal& signal) {
        IUnit& victim = *signal.Unit;
        const DamageObject* damage = LastDamageOf(victim);
        if (victim.IsPlayer() || RoleOf(&victim) == NpcRole::Enemy || damage == nullptr) return;
        Register(DamageAttributesUtility::HasAttribute(*damage, DamageAttributesUtility::Car) ? CrimeType::KillByCarNPC
                                                                                              : CrimeType::KillNPC,
                 damage->TemporaryData().Inflictor.Get(), At(victim), CrimeIdentity::Of(&victim),
                 {RoleOf(&victim), {}, false});
    }

    SignalBus* _signalBus;
    ICrimeRepository* _crimeRepository;
    ICrimeConfigurations* _crimeConfigurations;
    IPlayerProvider* _playerProvider;
    INpcProvider* _npcProvider;
    Ref<IUnit> _player;
    Subscription _crashes;  // of the car he is driving
    Subscriptions _subscriptions;
};

}  // namespace

BINDING(CrimeObserver) { builder.BindInterfacesTo<CrimeObserver>(); }

}  // namespace game
