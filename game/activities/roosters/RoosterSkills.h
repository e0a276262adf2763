#pragma once
#include "engine/base/Lifetime.h"
#include "engine/base/Ref.h"
#include "game/activities/roosters/GameTimer.h"

namespace game {
using namespace engine;

class RoosterObject;

class RoosterAttack final : public Lifetime {
public:
    RoosterAttack(RoosterObject* current, RoosterObject* target, int attackChance, float attackDistance);
    void Execute();
    bool IsNeedDistance() const;  // the other one is within reach
    bool IsOnCooldown() const { return _cooldown.IsRunning(); }
    float GetNormalizeCooldown() const;  // 1: ready
    int AttackChance() const { return _attackChance; }

private:
    void TryHitTarget();

    Ref<RoosterObject> _currentRooster, _targetRooster;
    int _attackChance;      // percent, used by the computer
    float _attackDistance;  // m
    GameTimer _cooldown;
};

class RoosterDodge final {
public:
    RoosterDodge(RoosterObject* current, int dodgeChance) : _currentRooster(current), _dodgeChance(dodgeChance) {}
    void Execute();
    bool IsActive() const { return _active.IsRunning(); }  // blows have no effect
    float GetNormalizeCooldown() const { return 1 - _cooldown.Left(); }
    int DodgeChance() const { return _dodgeChance; }

private:
    Ref<RoosterObject> _currentRooster;
    int _dodgeChance;  // percent, used by the computer
    GameTimer _active, _cooldown;
};

}  // namespace game
