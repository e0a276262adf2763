#include "game/ui/health/PlayerHealthBar.h"

#include "engine/base/Math.h"
#include "engine/loop/Waits.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "game/ui/health/HealthBarConfiguration.h"
#include "game/ui/health/Phase.h"

namespace game {

DESCRIBE(PlayerHealthBar, healthSlider, healthSliderFillImage, healthImpactSlider)

void PlayerHealthBar::SetHealthBarConfiguration(const HealthBarConfiguration* configuration) {
    _healthBarConfiguration = configuration;
    if (configuration != nullptr) ResetHealthMaterialColor();
}

void PlayerHealthBar::SetHealthImpact(float health) {
    _currentHealth = health;
    _impact.Stop();
    _impact = PlayImpact();
    _impact.Start(*this);
    TrySetLowHealthAnimation(health);
}

void PlayerHealthBar::Reset() {
    _impact.Stop();
    _lowHealth.Stop();
    healthSlider->SetValue(_currentHealth);
    healthImpactSlider->SetValue(_currentHealth);
}

void PlayerHealthBar::ResetHealthMaterialColor() {
    healthSliderFillImage->Color = _healthBarConfiguration->healthColor.Evaluate(0);
    healthSliderFillImage->Bottom = _healthBarConfiguration->healthColor.Evaluate(1);
}

void PlayerHealthBar::TrySetLowHealthAnimation(float health) {
    if (_healthBarConfiguration == nullptr || !_healthBarConfiguration->LowHealthAnimation.IsActive) return;
    if (health > _healthBarConfiguration->LowHealthAnimation.HealthCondition) {
        _lowHealth.Stop();
        ResetHealthMaterialColor();
    } else if (!_lowHealth.IsRunning()) {
        _lowHealth = PlayLowHealth();
        _lowHealth.Start(*this);
    }
}

Routine PlayerHealthBar::PlayImpact() {
    const float health = _currentHealth;
    if (_healthBarConfiguration == nullptr) {
        healthSlider->SetValue(health);
        healthImpactSlider->SetValue(health);
        co_return;
    }
    const HealthBarConfiguration& look = *_healthBarConfiguration;
    const float before = healthSlider->Value();
    for (Phase phase{look.ImpactMainDuration}; phase.Next(); co_await NextFrame{})
        healthSlider->SetValue(Lerp(before, health, phase.Share));
    co_await Seconds{look.ImpactDelay};
    const float shown = healthImpactSlider->Value();
    for (Phase phase{look.ImpactShowDuration}; phase.Next(); co_await NextFrame{})
        healthImpactSlider->SetValue(Lerp(shown, health, phase.Share));
}

Routine PlayerHealthBar::PlayLowHealth() {
    const LowHealthAnimationConfiguration& look = _healthBarConfiguration->LowHealthAnimation;
    while (true) {
        for (Phase phase{look.BlinkDuration}; phase.Next(); co_await NextFrame{})
            healthSliderFillImage->Color = healthSliderFillImage->Bottom = look.ColorLoop.Evaluate(phase.Share);
    }
}

}  // namespace game
