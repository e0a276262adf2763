#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Random.h"
#include "engine/base/Ref.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "engine/physics/RigidBody.h"
#include "game/city/crime/Crime.h"
#include "game/city/crime/CrimeConfigSet.h"
#include "game/city/crime/CrimeIdentity.h"
#include "game/common/Binding.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/sensors/ICrimeRepository.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"

namespace game {
namespace {

/// Passers-by run aside when the hero's car comes at them, and others nearby run away. Some notice it too late.
class CrowdDodging final : public Implements<ITickable> {
public:
    CrowdDodging(IPlayerProvider* playerProvider, INpcProvider* npcProvider, ICrimeRepository* crimeRepository,
                 ICrimeConfigurations* crimeConfigurations)
        : _playerProvider(playerProvider),
          _npcProvider(npcProvider),
          _crimeRepository(crimeRepository),
          _crimeConfigurations(crimeConfigurations) {}

    void Tick() override {
        std::erase_if(_dodgers, [](const Dodger& dodger) { return !RunOn(dodger); });
        if (Clock::Time() < _nextLook) return;
        constexpr float Interval = 0.1f;  // s
        _nextLook = Clock::Time() + Interval;
        if (const RigidBody* car = HerosCar()) LookOutFor(*car);
    }

private:
    struct Dodger {
        Ref<IUnit> Who;
        Vector2 Way{0};
        float Until = 0;  // game time
    };

    /// False: he goes on as before.
    static bool RunOn(const Dodger& dodger) {
        if (!dodger.Who || !dodger.Who->IsActive() || dodger.Who->State()->IsDead()) return false;
        if (Clock::Time() < dodger.Until) {
            dodger.Who->Movement()->Move(dodger.Way);
            return true;
        }
        dodger.Who->NpcController()->SetEnableAI(true);
        return false;
    }

    /// If it is fast enough to hurt somebody.
    const RigidBody* HerosCar() const {
        constexpr float Slow = 4;  // m/s
        const IUnit* player = _playerProvider->Player();
        const IVehicle* vehicle =
            player != nullptr && player->State()->InVehicle() ? player->State()->CurrentVehicle() : nullptr;
        const RigidBody* body = vehicle == nullptr ? nullptr : vehicle->Rigidbody();
        return body != nullptr && Length(Flat(body->Velocity())) > Slow ? body : nullptr;
    }

    void LookOutFor(const RigidBody& car) {
        constexpr float LookAhead = 1.4f, Nose = 2.5f, Reach = 2.4f;  // s, m, m to either side
        constexpr float Notices = 0.2f;                               // chance at each look
        const Vector3 velocity = Flat(car.Velocity()), ahead = Normalized(velocity), right = Cross({0, 1, 0}, ahead);
        for (IUnit* unit : _npcProvider->AliveNpcUnits()) {
            const Vector3 way = unit->Body()->Position() - car.Position();
            const float distance = Dot(way, ahead) - Nose, side = Dot(way, right);
            if (distance < 0 || distance > LookAhead * Length(velocity) || std::abs(side) > Reach) continue;
            if (!IsPasserBy(*unit) || Random::Value() > Notices) continue;
            constexpr float Run = 0.7f;  // s
            const Vector3 aside = side < 0 ? -right : right;
            unit->NpcController()->SetEnableAI(false);
            _dodgers.push_back({unit, OnGround(aside), Clock::Time() + Run});
            Scare(car.Position());
        }
    }
    /// As after a crash: nobody is wanted for it.
    void Scare(Vector3 place) {
        constexpr float Interval = 1.5f;  // s
        if (Clock::Time() < _nextScare) return;
        _nextScare = Clock::Time() + Interval;
        Crime* crime = Crime::Spawn(CrimeType::HitByCarNPC, _crimeConfigurations);
        crime->Setup(nullptr, std::make_shared<StaticCrimePosition>(place), CrimeIdentity::Of(place));
        _crimeRepository->RegisterCrime(crime);
    }
    static bool IsPasserBy(const IUnit& unit) {
        const IUnitState& state = *unit.State();
        const NpcController* mind = unit.NpcController();
        return mind != nullptr && mind->Role() == NpcRole::Neutral && mind->EnableAI() && !state.IsDead() &&
               !state.InVehicle() && !state.HasArgo() && state.IsOnGround();
    }

    IPlayerProvider* _playerProvider;
    INpcProvider* _npcProvider;
    ICrimeRepository* _crimeRepository;
    ICrimeConfigurations* _crimeConfigurations;
    std::vector<Dodger> _dodgers;
    float _nextLook = 0, _nextScare = 0;  // game time
};

}  // namespace

BINDING(CrowdDodging) { builder.BindInterfacesTo<CrowdDodging>(); }

}  // namespace game
