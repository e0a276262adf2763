#pragma once
#include <array>

#include "engine/base/Ref.h"
#include "game/units/IDamagableMemory.h"
#include "game/units/npc/NpcRole.h"

namespace game {
using namespace engine;

/// How much each side has hurt something, in shares of its full health (1: all of it). Only grows until the next reset.
class DamagableMemory : public IDamagableMemory {
public:
    explicit DamagableMemory(float maxHealth) : _maxHealth(maxHealth) {}
    ~DamagableMemory() override { Reset(); }
    DamagableMemory(const DamagableMemory&) = delete;
    DamagableMemory& operator=(const DamagableMemory&) = delete;

    void Reset() override;
    void RegisterDamage(const DamageObject& damage) override;
    bool IsPlayerAttacker() const override;  // he did at least as much damage as all others together
    const DamageObject* LastReceivedDamage() const override { return _lastReceivedDamage; }
    bool IsAttackedBy(const IUnit* unit) const override;  // or by anyone with the same role

private:
    float _maxHealth;
    std::array<float, 4> _damagePercentage{};  // by the attacker's role
    float _playerDamagePercentage = 0;
    DamageObject* _lastReceivedDamage = nullptr;  // a pooled copy
};

/// The memory of something that can't be hurt yet.
class MockDamagableMemory : public IDamagableMemory {
public:
    void Reset() override {}
    void RegisterDamage(const DamageObject&) override {}
    bool IsPlayerAttacker() const override { return false; }
    const DamageObject* LastReceivedDamage() const override { return nullptr; }
    bool IsAttackedBy(const IUnit*) const override { return false; }
};

}  // namespace game
