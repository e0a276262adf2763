#pragma once

namespace game {

class DamageObject;
class IUnit;

/// Remembers who hurt something, and how much.
class IDamagableMemory {
public:
    virtual ~IDamagableMemory() = default;
    virtual void Reset() = 0;
    virtual void RegisterDamage(const DamageObject& damage) = 0;
    virtual bool IsPlayerAttacker() const = 0;
    virtual const DamageObject* LastReceivedDamage() const = 0;  // nullptr: none
    virtual bool IsAttackedBy(const IUnit* unit) const = 0;
};

}  // namespace game
