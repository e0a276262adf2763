#pragma once
#include "engine/base/Color.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/tween/Tween.h"

namespace game {
using namespace engine;

// Times are in seconds, positions in canvas units. Loops: -1 is endless.

struct MoveAnimationConfig {
    Vector2 startOffset{0};
    float startDelay = 0;
    float durationToEndPosition = 0;
    float durationToStartPosition = 0;
    Vector2 endPosition{0};  // relative to its current place
    float endDelay = 0;
    Ease ease = Ease::OutQuad;
    int loop = -1;
    DESCRIBED(MoveAnimationConfig)
};
struct FadeAnimationConfig {
    float fadeDelay = 0;
    float fadeDuration = 0;
    float startFadeValue = 0;
    float middleDelay = 0;
    float endFadeValue = 0;
    float endDelay = 0;
    Ease ease = Ease::OutQuad;
    int loop = -1;
    DESCRIBED(FadeAnimationConfig)
};
struct ScaleAnimationConfig {
    float delay = 0;
    Vector3 scale{1};
    float duration = 0;
    Ease ease = Ease::OutQuad;
    int loop = -1;
    DESCRIBED(ScaleAnimationConfig)
};
struct ScaleAnimationViewConfig {
    float delay = 0;  // not used
    Vector3 startScale{1}, middleScale{1}, endScale{1};
    float startDuration = 0, endDuration = 0;
    float startDelay = 0, middleDelay = 0, endDelay = 0;
    Ease ease = Ease::OutQuad;
    int loop = -1;
    DESCRIBED(ScaleAnimationViewConfig)
};
struct ScaleAndFadeAnimationConfig {
    float startDelay = 0, endDelay = 0, scaleDuration = 0;
    Vector3 startScale{1}, endScale{1};
    float fadeDelay = 0, fadeDuration = 0;
    float startFadeValue = 0, endFadeValue = 0;
    Ease ease = Ease::OutQuad;
    int loop = -1;
    DESCRIBED(ScaleAndFadeAnimationConfig)
};
struct ScaleAndChangeColorAnimationConfig {
    float delay = 0;
    Vector3 startScale{1}, endScale{1};
    Color startColor, endColor;
    float duration = 0;
    Ease ease = Ease::OutQuad;
    int loop = -1;
    DESCRIBED(ScaleAndChangeColorAnimationConfig)
};
struct ChangeColorAnimationConfig {
    float delay = 0;
    Color startColor, endColor;
    float duration = 0;
    Ease ease = Ease::OutQuad;
    int loop = -1;
    DESCRIBED(ChangeColorAnimationConfig)
};

/// Small animations for windows: bobbing arrows, pulsing buttons, blinking pictures. They continue while the game is
/// paused; the caller must end them.
struct TweenUtility {
    static Tween StartMove(UiTransform& target, const MoveAnimationConfig& config);
    static Tween StartPrepareMove(UiTransform& target, const MoveAnimationConfig& config);  // from its offset, once
    static Tween StartFade(CanvasGroup& target, const FadeAnimationConfig& config);
    static Tween StartFade(Graphic& target, const FadeAnimationConfig& config);
    static Tween StartLoopScaling(Transform& target, Vector3 baseScale, const ScaleAnimationConfig& config);
    static Tween StartLoopScaling(Transform& target, const ScaleAnimationViewConfig& config);
    static Tween StartLoopScalingAndFading(Transform& target, Graphic& image,
                                           const ScaleAndFadeAnimationConfig& config);
    static Tween StartLoopScalingAndShowing(Transform& target, Graphic& image,
                                            const ScaleAndFadeAnimationConfig& config);  // it stays at the end
    static Tween StartScalingAndChangeColor(Transform& target, Graphic& image,
                                            const ScaleAndChangeColorAnimationConfig& config);
    static Tween StartColorChanging(Graphic& image, const ChangeColorAnimationConfig& config);
    static Tween Create(std::initializer_list<Tween> tweens);  // plays them in order
};

}  // namespace game
