#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "game/common/time/AbstractGameTimeListener.h"

namespace game {

class CarController;
class CarLighting;

/// Switches a running car's lights on in the dark and under storm clouds.
class CarNightLights : public AbstractGameTimeListener {
public:
    float Dusk = 19, Dawn = 6.5f;  // hours

protected:
    void OnStart() override;
    void OnUpdate() override;
    void UpdateTime(float normalizedTime) override;

private:
    Ref<CarController> _car;
    Ref<CarLighting> _lighting;
    bool _isDark = false;
    bool _isLit = false;

    DESCRIBED(CarNightLights)
};

}  // namespace game
