#pragma once
#include "engine/base/Event.h"
#include "engine/base/ReactiveProperty.h"
#include "game/units/UnitComponent.h"

namespace game {

/// The rules for a unit's health. The values are stored in its state; the damage handlers decide on death.
class HealthSystem : public UnitComponent {
public:
    float CurrentHp() const;
    float MaxHp() const;
    IReadOnlyReactiveProperty<int>& ReactiveHealth() const;
    Event<int>& OnSubtractHealth() { return _onSubtractHealth; }  // the amount actually lost, even if it is 0
    float Normalize() const;                                      // 0 to 1
    void SetNormalize(float value);                               // ignoring the limit

    void Init(int baseHealth);  // 0: 100
    int Subtract(int damage);   // returns the amount actually lost
    void Restore() { Receive(MaxHp()); }
    void Receive(float amount);  // whole points, up to the limit

private:
    Event<int> _onSubtractHealth;

    DESCRIBED(HealthSystem)
};

}  // namespace game
