#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Gradient.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct ShowHealthBarAnimationConfiguration {
    float animationDuration = 0;  // s
    Gradient color;               // tint during the animation
    AnimationCurve fillHealthPattern;
    Vector3 panelScale{0};  // added to the panel's scale at the end
    AnimationCurve scalePattern;
    Vector3 separatorScale{0};
    AnimationCurve separatorScalePattern;

    DESCRIBED(ShowHealthBarAnimationConfiguration)
};
struct LowHealthAnimationConfiguration {
    bool IsActive = false;
    float HealthCondition = 0;  // it runs at this health or less, 0 to 1
    float BlinkDuration = 0;    // s
    Gradient ColorLoop;

    DESCRIBED(LowHealthAnimationConfiguration)
};

/// How one kind of health bar looks and moves. Durations are in seconds.
struct HealthBarConfiguration {
    AnimationCurve healthPattern;  // maps health to what is shown
    bool PlayInitializeAnimation = false;
    ShowHealthBarAnimationConfiguration InitializeAnimation;
    float DefaultAlpha = 0;
    float TakeHitAlpha = 1;
    float ResetAlphaDuration = 0;
    float ImpactMainDuration = 0;
    float ImpactDelay = 0;
    float ImpactShowDuration = 0;
    Vector3 separatorScale{0};
    AnimationCurve separatorScalePattern;
    Gradient healthColor;
    Gradient healthImpactColor;
    OrderedMap<float, float> LowHealthAlpha;  // health threshold → opacity
    LowHealthAnimationConfiguration LowHealthAnimation;
    float DistanceToHide = 0;  // m; from this distance on, an enemy's bar is hidden

    DESCRIBED(HealthBarConfiguration)
};
struct HealthBarSettings {
    HealthBarConfiguration player;
    HealthBarConfiguration squad;  // for heroes of the squad other than the played one
    HealthBarConfiguration enemy;
    HealthBarConfiguration enemyShield;
    HealthBarConfiguration car;
    HealthBarConfiguration barrel;

    DESCRIBED(HealthBarSettings)
};

}  // namespace game
