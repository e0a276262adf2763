#pragma once

namespace game {

class DamageObject;
class IDamagableMemory;

/// What can be hit: a unit, one of its body parts, a prop.
class IDamagable {
public:
    virtual ~IDamagable() = default;
    virtual IDamagableMemory* DamagableMemory() const = 0;
    /// The damage belongs to the receiver from now on.
    virtual void TakeHit(DamageObject* damage) = 0;
};

}  // namespace game
