#pragma once
#include "engine/base/Color.h"
#include "engine/loop/Routine.h"
#include "engine/ui/Image.h"

namespace engine {
class CanvasGroup;
}

namespace game {
using namespace engine;

struct HealthBarConfiguration;

/// A bar that drops at once, with a second one behind it that catches up after each hit. It flashes when hit and fades
/// back; at low health its colours pulse. All in game time.
class HealthBar : public Component {
public:
    void SetConfiguration(const HealthBarConfiguration* configuration);
    void SetHealthImpact(float health);    // 0 to 1
    void SetHealthNoImpact(float health);  // 0 to 1, without the animation
    void Reset();
    void StopAnimations();
    void SetIsVisible(bool isVisible);
    void ApplyBaseAlpha();

protected:
    void OnEnabled() override { TryActivate(); }

private:
    void TryActivate();
    void SetHealth(float health);
    void UpdateLowHealthAnimation();
    void UpdateHealthColor();
    float AlphaOfHealth() const;
    void SetAlpha(float alpha);
    void StartImpact();
    Routine PlayInitialize();
    Routine PlayImpact();
    Routine PlayLowHealth();

    Transform* root = nullptr;
    Image* healthBar = nullptr;
    Image* healthBarImpact = nullptr;
    Image* healthBarSeparator = nullptr;
    bool ignoreChangeAlpha = false;
    bool _isSkipPlayEnableAnimation = false;

    const HealthBarConfiguration* _configuration = nullptr;
    float _currentHealth = 1;
    bool _isEnabled = false;  // kept while pooled
    CanvasGroup* _canvasGroup = nullptr;
    Routine _impact, _initialize, _lowHealth;
    DESCRIBED(HealthBar)
};

}  // namespace game
