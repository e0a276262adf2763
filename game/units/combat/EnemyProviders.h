#pragma once
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/base/Ref.h"
#include "game/units/combat/IEnemyProvider.h"

namespace game {
using namespace engine;

class ICrimeRepository;
class ICrimeStarsSystem;
class INpcProvider;
class INpcTargetsStorage;

/// Never reports enemies: for a unit that isn't in play yet.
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

/// Enemies fight any possible target; the police only after a crime; citizens only if the player has wronged them and
/// they dare to; friends of the player fight his enemies.
class NpcEnemyProvider : public MockEnemyProvider {
public:
    NpcEnemyProvider(IUnit* unit, INpcProvider* unitsProvider, INpcTargetsStorage* targetsStorage,
                     ICrimeStarsSystem* crimeStarsSystem, ICrimeRepository* crimeRepository,
                     Delegate<IUnit*()> playerProvider);
    std::span<IUnit* const> EnemyAround() override;

private:
    std::span<IUnit* const> PlayersEnemies();
    bool HasCrime() const;
    bool HasCrimeAround() const;
    bool WasWronged() const;

    Ref<IUnit> _unit;
    INpcProvider* _unitsProvider;
    INpcTargetsStorage* _targetsStorage;
    ICrimeStarsSystem* _crimeStarsSystem;
    ICrimeRepository* _crimeRepository;
    Delegate<IUnit*()> _playerProvider;
    std::vector<IUnit*> _playersEnemies;  // the nearest first
};

}  // namespace game
