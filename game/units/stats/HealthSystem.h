#pragma once
#include "engine/base/Event.h"
#include "engine/base/ReactiveProperty.h"
#include "game/units/UnitComponent.h"

namespace game {

/// The rules of a unit's health. The numbers stand in its state; who dies of them is decided by the damage handlers.
class HealthSystem : public UnitComponent {
public:
    float CurrentHp() const;
    float MaxHp() const;
    IReadOnlyReactiveProperty<int>& ReactiveHealth() const;
    Event<int>& OnSubtractHealth() { return _onSubtractHealth; }  // what was really taken, also when it is 0
    float Normalize() const;                                      // 0 to 1
    void SetNormalize(float value);                               // without limits

    void Init(int baseHealth);  // 0: 100
    int Subtract(int damage);   // what was really taken
    void Restore() { Receive(MaxHp()); }
    void Receive(float amount);  // whole points, up to the limit

private:
    Event<int> _onSubtractHealth;

    DESCRIBED(HealthSystem)
};

}  // namespace game
