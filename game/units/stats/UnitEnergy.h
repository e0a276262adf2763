#pragma once
#include "game/units/stats/IUnitEnergy.h"

namespace game {

struct UnitEnergyConfig;

/// Drains while a unit sprints, and refills otherwise. Once exhausted, or left low, it can't be used until most of it
/// has slowly refilled.
class UnitEnergy final : public Lifetime, public IUnitEnergy {
public:
    explicit UnitEnergy(const UnitEnergyConfig& energyConfig) : energyConfig(energyConfig) {}

    IReadOnlyReactiveProperty<float>& Energy() override { return energy; }
    IReadOnlyReactiveProperty<bool>& IsAvailable() override { return isAvailable; }
    void Update(bool isAttemptToSpend, float deltaTime) override;
    void Reset() override;
    void SetEndurance(float endurance) override { _endurance = endurance; }

private:
    const UnitEnergyConfig& energyConfig;
    ReactiveProperty<float> energy{1};
    ReactiveProperty<bool> isAvailable{true};
    bool isInactiveRestore = false;
    float _endurance = 1;
};

}  // namespace game
