/*
 * Drives a health bar made of a main fill and a slower one that trails it. Configuration and
 * activation may come in either order, and TryActivate does its work once both are there. After
 * that, each new health value is mapped by the configured curve, updates the low-health pulse and
 * the colours, and stops a running impact or opening before a new impact may start. The routines
 * share the fills, the separator and the opacity, so their stops and starts matter.
 */
#include "game/ui/health/HealthBar.h"

#include <algorithm>
#include <limits>

#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "game/ui/health/HealthBarConfiguration.h"
#include "game/ui/health/Phase.h"

namespace game {

DESCRIBE(HealthBar, root, healthBar, healthBarImpact, healthBarSeparator, ignoreChangeAlpha, _isSkipPlayEnableAnimation)

namespace {

float Mix(float from, float to, float share) { return from + (to - from) * share; }
float ShareOf(const AnimationCurve& curve, float time) { return std::clamp(curve.Evaluate(time), 0.0f, 1.0f); }
// The start of the gradient goes to the image's main colour and its end to the bottom one.
void SetGradient(Image& image, const Gradient& gradient) {
    image.Color = gradient.Evaluate(0);
    image.Bottom = gradient.Evaluate(1);
}

}  // namespace

void HealthBar::SetConfiguration(const HealthBarConfiguration* configuration) {
    if (configuration == nullptr) return;
    _configuration = configuration;
    SetGradient(*healthBarImpact, configuration->healthImpactColor);
    TryActivate();
}

void HealthBar::TryActivate() {
    // Called on enabling and on configuring, whichever comes last does the work. As _isEnabled is
    // never cleared, the opening plays at most once.
    if (_isEnabled || !Object().IsActiveInHierarchy() || _configuration == nullptr) return;
    if (!_isSkipPlayEnableAnimation) {
        if (_configuration->PlayInitializeAnimation) {
            SetGradient(*healthBar, _configuration->healthColor);
            _initialize = PlayInitialize();
            _initialize.Start(*this);
        } else {
            ApplyBaseAlpha();
            UpdateHealthColor();
            // The limit is the smallest normal float, so practically any difference from the shown
            // amount starts the impact.
            if (std::abs(_currentHealth - healthBar->Amount) > std::numeric_limits<float>::min()) StartImpact();
        }
    }
    _isEnabled = true;
}

void HealthBar::SetHealthImpact(float health) {
    SetHealth(health);
    if (_isEnabled) StartImpact();
}
void HealthBar::SetHealthNoImpact(float health) {
    SetHealth(health);
    healthBar->SetAmount(health);
}
/// Until it is first shown, it only remembers the value.
void HealthBar::SetHealth(float health) {
    _currentHealth = health;
    if (!_isEnabled) return;
    _currentHealth = _configuration->healthPattern.Evaluate(health);
    // The pulse is settled before the colours, because UpdateHealthColor leaves them alone while
    // it runs.
    UpdateLowHealthAnimation();
    UpdateHealthColor();
    _impact.Stop();
    _initialize.Stop();
}

void HealthBar::UpdateLowHealthAnimation() {
    if (!_configuration->LowHealthAnimation.IsActive) return;
    if (_currentHealth > _configuration->LowHealthAnimation.HealthCondition) {
        _lowHealth.Stop();
    } else if (!_lowHealth.IsRunning()) {
        // Started only when idle, so further hits at low health do not throw the pulse back to its
        // beginning.
        _lowHealth = PlayLowHealth();
        _lowHealth.Start(*this);
    }
}
void HealthBar::UpdateHealthColor() {
    if (!_lowHealth.IsRunning()) SetGradient(*healthBar, _configuration->healthColor);
}

void HealthBar::Reset() {
    // Comes first, since a running routine would overwrite the full amounts in a later frame.
    StopAnimations();
    healthBar->SetAmount(1);
    healthBarImpact->SetAmount(1);
}
void HealthBar::StopAnimations() {
    _impact.Stop();
    _initialize.Stop();
    _lowHealth.Stop();
}
void HealthBar::SetIsVisible(bool isVisible) { Object().SetActive(isVisible); }

void HealthBar::ApplyBaseAlpha() { SetAlpha(AlphaOfHealth()); }
float HealthBar::AlphaOfHealth() const {
    // The first threshold at or above the health wins, so they must come in rising order. With 0.3
    // → 1 and 0.6 → 0.7, a health of 0.5 gives 0.7, 0.2 gives 1, and 0.8 falls through to
    // DefaultAlpha.
    for (const auto& [health, alpha] : _configuration->LowHealthAlpha.Items()) {
        if (health >= _currentHealth) return alpha;
    }
    return _configuration->DefaultAlpha;
}
void HealthBar::SetAlpha(float alpha) {
    if (_canvasGroup == nullptr) _canvasGroup = Object().GetInParents<CanvasGroup>(true);
    if (_canvasGroup != nullptr && !ignoreChangeAlpha) _canvasGroup->Alpha = alpha;
}

// ---- animations

void HealthBar::StartImpact() {
    _impact.Stop();
    _impact = PlayImpact();
    _impact.Start(*this);
}

Routine HealthBar::PlayInitialize() {
    const ShowHealthBarAnimationConfiguration& look = _configuration->InitializeAnimation;
    Transform& separator = healthBarSeparator->GetTransform();
    // The scales at the start are the base for each frame, so the additions do not pile up: base
    // 1, panelScale 0.2 and a curve value of 0.5 give 1.1.
    const Vector3 panelScale = root->LocalScale(), separatorScale = separator.LocalScale();
    for (Phase phase{look.animationDuration}; phase.Next(); co_await NextFrame{}) {
        healthBar->SetColor(look.color.Evaluate(phase.Share));
        const float health = _currentHealth * ShareOf(look.fillHealthPattern, phase.Share);
        healthBar->SetAmount(health);
        healthBarImpact->SetAmount(health);
        root->SetLocalScale(panelScale + look.panelScale * ShareOf(look.scalePattern, phase.Share));
        separator.SetLocalScale(separatorScale +
                                look.separatorScale * ShareOf(look.separatorScalePattern, phase.Share));
    }
    ApplyBaseAlpha();
    UpdateHealthColor();  // its last tint was only for the opening
}

Routine HealthBar::PlayImpact() {
    const HealthBarConfiguration& look = *_configuration;
    Transform& separator = healthBarSeparator->GetTransform();
    // Starts from what is shown now, so a hit that interrupts an earlier drop goes on from there
    // without a jump.
    const float previousHealth = healthBar->Amount;
    SetAlpha(look.TakeHitAlpha);
    for (Phase phase{look.ImpactMainDuration}; phase.Next(); co_await NextFrame{}) {
        healthBar->SetAmount(Mix(previousHealth, _currentHealth, phase.Share));
        // The separator's curve is shared by both fills: this phase plays its first half and the
        // later one the second, so a share of 0.5 reads 0.25 here and 0.75 there. During the delay
        // it rests in between.
        separator.SetLocalScale(Vector3{1} +
                                look.separatorScale * ShareOf(look.separatorScalePattern, phase.Share * 0.5f));
    }
    co_await Seconds{look.ImpactDelay};
    const float previousImpact = healthBarImpact->Amount;
    for (Phase phase{look.ImpactShowDuration}; phase.Next(); co_await NextFrame{}) {
        healthBarImpact->SetAmount(Mix(previousImpact, _currentHealth, phase.Share));
        separator.SetLocalScale(Vector3{1} +
                                look.separatorScale * ShareOf(look.separatorScalePattern, 0.5f + phase.Share * 0.5f));
    }
    const float alpha = AlphaOfHealth();
    for (Phase phase{look.ResetAlphaDuration}; phase.Next(); co_await NextFrame{})
        SetAlpha(Mix(look.TakeHitAlpha, alpha, phase.Share));
    ApplyBaseAlpha();
}

Routine HealthBar::PlayLowHealth() {
    const LowHealthAnimationConfiguration& look = _configuration->LowHealthAnimation;
    // Has no end of its own; it runs until _lowHealth is stopped.
    while (true) {
        for (Phase phase{look.BlinkDuration}; phase.Next(); co_await NextFrame{})
            healthBar->Color = healthBar->Bottom = look.ColorLoop.Evaluate(phase.Share);
    }
}

}  // namespace game
