#pragma once
#include "engine/base/Ref.h"
#include "game/vehicles/IPowerUp.h"

namespace game {
using namespace engine;

/// A power-up that lasts a number of seconds of game time.
class PowerUpWithDuration : public IPowerUp {
public:
    explicit PowerUpWithDuration(float duration);
    void Activate(game::CarController* carController) override;
    bool Completed() const override;

protected:
    virtual void Tick() const = 0;  // called in each physics step
    Ref<game::CarController> CarController;

private:
    float _completeTime;
};

/// Pushes the car forwards in proportion to the throttle.
class SpeedUpPowerUp final : public PowerUpWithDuration {
public:
    SpeedUpPowerUp(float powerUpForce, float duration) : PowerUpWithDuration(duration), _powerUpForce(powerUpForce) {}

private:
    void Tick() const override;

    float _powerUpForce;  // m/s² at full throttle
};

}  // namespace game
