#pragma once
#include "engine/base/Delegate.h"
#include "engine/base/Ref.h"
#include "game/units/combat/IEnemyProvider.h"

namespace game {
using namespace engine;

class ICrimeRepository;
class ICrimeStarsSystem;
class INpcProvider;
class INpcTargetsStorage;

/// Tells of no enemy: for a unit that is not in play yet.
class MockEnemyProvider : public IEnemyProvider {
public:
    std::span<IUnit* const> EnemyAround() override { return {}; }
    void Initialize() override {}
    void Reset() override {}
};

class PlayerEnemyProvider : public MockEnemyProvider {
public:
    explicit PlayerEnemyProvider(INpcProvider* unitsProvider) : _unitsProvider(unitsProvider) {}
    std::span<IUnit* const> EnemyAround() override;

private:
    INpcProvider* _unitsProvider;
};

/// Enemies fight whoever can be a target; the police only when there was a crime; citizens only when the player wronged
/// them and they dare to.
class NpcEnemyProvider : public MockEnemyProvider {
public:
    NpcEnemyProvider(IUnit* unit, INpcTargetsStorage* targetsStorage, ICrimeStarsSystem* crimeStarsSystem,
                     ICrimeRepository* crimeRepository, Delegate<IUnit*()> playerProvider);
    std::span<IUnit* const> EnemyAround() override;

private:
    bool HasCrime() const;
    bool HasCrimeAround() const;
    bool WasWronged() const;

    Ref<IUnit> _unit;
    INpcTargetsStorage* _targetsStorage;
    ICrimeStarsSystem* _crimeStarsSystem;
    ICrimeRepository* _crimeRepository;
    Delegate<IUnit*()> _playerProvider;
};

}  // namespace game
