#pragma once

namespace game {

class DamageObject;
class IDamagableMemory;

/// Anything that can be hit: a unit, one of its body parts, a prop.
class IDamagable {
public:
    virtual ~IDamagable() = default;
    virtual IDamagableMemory* DamagableMemory() const = 0;
    /// From now on, the receiver owns the damage.
    virtual void TakeHit(DamageObject* damage) = 0;
};

}  // namespace game
