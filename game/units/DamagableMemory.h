#pragma once
#include <array>

#include "engine/base/Ref.h"
#include "game/units/IDamagableMemory.h"
#include "game/units/npc/NpcRole.h"

namespace game {
using namespace engine;

/// Shares of a health that each side has taken; one that was taken wholly is 1. They only grow until the next reset.
class DamagableMemory : public IDamagableMemory {
public:
    explicit DamagableMemory(float maxHealth) : _maxHealth(maxHealth) {}
    ~DamagableMemory() override { Reset(); }
    DamagableMemory(const DamagableMemory&) = delete;
    DamagableMemory& operator=(const DamagableMemory&) = delete;

    void Reset() override;
    void RegisterDamage(const DamageObject& damage) override;
    bool IsPlayerAttacker() const override;  // it took at least half as much as all others together
    const DamageObject* LastReceivedDamage() const override { return _lastReceivedDamage; }
    bool IsAttackedBy(const IUnit* unit) const override;  // or by one of its role

private:
    float _maxHealth;
    std::array<float, 4> _damagePercentage{};  // by role
    float _playerDamagePercentage = 0;
    DamageObject* _lastReceivedDamage = nullptr;  // a pooled copy
};

/// The memory of something that nobody can hurt yet.
class MockDamagableMemory : public IDamagableMemory {
public:
    void Reset() override {}
    void RegisterDamage(const DamageObject&) override {}
    bool IsPlayerAttacker() const override { return false; }
    const DamageObject* LastReceivedDamage() const override { return nullptr; }
    bool IsAttackedBy(const IUnit*) const override { return false; }
};

}  // namespace game
