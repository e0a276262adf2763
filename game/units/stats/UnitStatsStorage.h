#pragma once
#include <utility>

#include "game/units/stats/IUnitStats.h"

namespace game {

/// A unit's preset, and the last hits it dealt and took.
class UnitStatsStorage : public IUnitStats {
public:
    const UnitPreset* Preset() const override { return _preset; }
    const LastHitData& LastHit() const override { return _lastHit; }
    void SetLastHit(LastHitData hit) override { _lastHit = std::move(hit); }
    const game::LastAttack& LastAttack() const override { return _lastAttack; }
    void SetLastAttack(game::LastAttack attack) override { _lastAttack = std::move(attack); }
    void InitStats(const UnitPreset* preset) override { _preset = preset; }
    float Power() const override { return _power; }
    void SetPower(float power) override { _power = power; }

private:
    const UnitPreset* _preset = nullptr;
    LastHitData _lastHit;
    game::LastAttack _lastAttack;
    float _power = 1;
};

}  // namespace game
