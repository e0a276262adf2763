#include "game/units/combat/EnemyProviders.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IDamagable.h"
#include "game/units/IDamagableMemory.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/sensors/CrimeType.h"
#include "game/units/minds/sensors/ICrimeRepository.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "game/units/npc/IConfidenceSensor.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLocalBlackboard.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/IUnitStats.h"

namespace game {

std::span<IUnit* const> PlayerEnemyProvider::EnemyAround() { return _unitsProvider->AliveEnemies(); }

NpcEnemyProvider::NpcEnemyProvider(IUnit* unit, INpcProvider* unitsProvider, INpcTargetsStorage* targetsStorage,
                                   ICrimeStarsSystem* crimeStarsSystem, ICrimeRepository* crimeRepository,
                                   Delegate<IUnit*()> playerProvider)
    : _unit(unit),
      _unitsProvider(unitsProvider),
      _targetsStorage(targetsStorage),
      _crimeStarsSystem(crimeStarsSystem),
      _crimeRepository(crimeRepository),
      _playerProvider(std::move(playerProvider)) {}

std::span<IUnit* const> NpcEnemyProvider::EnemyAround() {
    if (_unit->NpcController()->LocalBlackboard()->ParametersConfig->sidesWithHero) return PlayersEnemies();
    bool fights = false;
    switch (_unit->NpcController()->Role()) {
        case NpcRole::Enemy:
        case NpcRole::Custom:
            fights = true;
            break;
        case NpcRole::Police:
            fights = HasCrime();
            break;
        case NpcRole::Neutral:
            fights = WasWronged();
            break;
        default:
            throw ArgumentOutOfRangeError("An NPC has a role that does not exist");
    }
    const std::span<IUnit* const> targets = _targetsStorage->Targets();
    // Nobody keeps attacking someone who is lying dead or has only just got up.
    const bool isOver =
        !targets.empty() && (targets.front()->State()->IsDead() || _targetsStorage->IsSpared(targets.front(), *_unit));
    return fights && !isOver ? targets : std::span<IUnit* const>();
}

std::span<IUnit* const> NpcEnemyProvider::PlayersEnemies() {
    _playersEnemies.clear();
    for (IUnit* unit : _unitsProvider->AliveEnemies()) {
        if (unit->NpcController()->Role() == NpcRole::Enemy && !unit->State()->IsDead())
            _playersEnemies.push_back(unit);
    }
    const Vector3 here = _unit->Body()->Position();
    std::ranges::sort(_playersEnemies, {},
                      [here](IUnit* unit) { return SquaredLength(unit->Body()->Position() - here); });
    return _playersEnemies;
}

bool NpcEnemyProvider::HasCrime() const {
    const bool isOffDuty = UnitAttributesUtility::HasAttribute(_unit.Get(), UnitAttributesUtility::OffDuty);
    return (_crimeStarsSystem->CurrentStarsAmount().Value() >= 1 && !isOffDuty) || HasCrimeAround();
}

bool NpcEnemyProvider::HasCrimeAround() const {
    CrimeStatus status = _crimeRepository->GetStatus(_unit.Get(), _playerProvider());
    return status.Severity > 0 && status.IsUnitVictim;
}

/// True after a crime against him. If the player has only hit him, he lets him go a while after the last blow by
/// anyone.
bool NpcEnemyProvider::WasWronged() const {
    constexpr float Forgives = 5;  // s
    auto* confidence = _unit->NpcController()->Object().Get<IConfidenceSensor>();
    if (confidence == nullptr || !confidence->HasConfidence()) return false;
    if (_crimeRepository->GetStatus(_unit.Get(), _playerProvider()).IsUnitVictim) return true;
    return Clock::Time() - _unit->Stats()->LastHit().time < Forgives &&
           dynamic_cast<IDamagable&>(*_unit).DamagableMemory()->IsPlayerAttacker();
}

}  // namespace game
