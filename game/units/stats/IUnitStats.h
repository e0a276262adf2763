#pragma once
#include <memory>
#include <vector>

#include "engine/base/Ref.h"

namespace game {
using namespace engine;

class DamageObject;
class IUnit;
struct UnitPreset;

/// The last hit that a unit took.
struct LastHitData {
    std::shared_ptr<const DamageObject> damage;  // its own copy
    int deathId = -1;                            // of the death animation; negative: none
    float time = 0;                              // game time, seconds
};
struct LastAttack {
    std::vector<Ref<IUnit>> targets;
};

class IUnitStats {
public:
    virtual ~IUnitStats() = default;
    virtual const UnitPreset* Preset() const = 0;
    virtual const LastHitData& LastHit() const = 0;
    virtual void SetLastHit(LastHitData hit) = 0;
    virtual const game::LastAttack& LastAttack() const = 0;
    virtual void SetLastAttack(game::LastAttack attack) = 0;
    virtual void InitStats(const UnitPreset* preset) = 0;
    virtual float Power() const = 0;  // multiplies its blows' damage
    virtual void SetPower(float power) = 0;
};

}  // namespace game
