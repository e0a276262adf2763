#pragma once
#include "game/Units/CoreUnit/UnitComponent.h"
#include "game/Units/NPC/IEnemySensor.h"

namespace game {

/// Stands about until somebody strikes it; then it strikes back, again and again.
class YardFighter : public UnitComponent, public IEnemySensor {
public:
    IUnit* Enemy() const override;

protected:
    void OnUpdate() override;

private:
    float pause = 1.2f;        // s between its combos
    float giveUpDistance = 9;  // m
    float _nextAttack = 0;     // game time

    DESCRIBED(YardFighter)
};

}  // namespace game
