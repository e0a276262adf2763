#pragma once
#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
class Slider;
}  // namespace engine

namespace game {
using namespace engine;

struct HealthBarConfiguration;

/// The player's health as a line that drops after a hit, with a second one behind it that follows later. At low health
/// its colours pulse.
class PlayerHealthBar : public Component {
public:
    void SetHealthBarConfiguration(const HealthBarConfiguration* configuration);
    void SetHealthImpact(float health);  // 0 to 1
    void Reset();                        // jumps to the current health

protected:
    void OnDisabled() override { Reset(); }

private:
    void ResetHealthMaterialColor();
    void TrySetLowHealthAnimation(float health);
    Routine PlayImpact();
    Routine PlayLowHealth();

    Slider* healthSlider = nullptr;
    Image* healthSliderFillImage = nullptr;
    Slider* healthImpactSlider = nullptr;
    const HealthBarConfiguration* _healthBarConfiguration = nullptr;
    float _currentHealth = 1;
    Routine _impact, _lowHealth;
    DESCRIBED(PlayerHealthBar)
};

}  // namespace game
