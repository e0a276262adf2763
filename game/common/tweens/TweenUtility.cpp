#include "game/common/tweens/TweenUtility.h"

#include "engine/base/Math.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UiTransform.h"

namespace game {
namespace {

Tween Unscaled(float delay = 0) { return Tween::Sequence().SetUnscaled().SetDelay(delay); }

template <class Target> Tween Fade(Target& target, const FadeAnimationConfig& config) {
    auto to = [&](float alpha) { return Tween::Alpha(target, alpha, config.fadeDuration).SetEase(config.ease); };
    return Unscaled(config.fadeDelay)
        .Append(to(config.endFadeValue))
        .AppendInterval(config.middleDelay)
        .Append(to(config.startFadeValue))
        .AppendInterval(config.endDelay)
        .SetLoops(config.loop);
}

Tween ScaleAndFade(Transform& target, Graphic& image, const ScaleAndFadeAnimationConfig& config, bool comesBack) {
    target.SetLocalScale(config.startScale);
    image.SetAlpha(config.startFadeValue);
    Tween sequence = Unscaled(config.startDelay)
                         .Append(Tween::Scale(target, config.endScale, config.scaleDuration).SetEase(config.ease))
                         .Join(Tween::Alpha(image, config.endFadeValue, config.fadeDuration)
                                   .SetDelay(config.fadeDelay)
                                   .SetEase(config.ease));
    if (comesBack) {
        sequence.Append(Tween::Scale(target, config.startScale, 0))
            .Append(Tween::Alpha(image, config.startFadeValue, 0));
    }
    return sequence.AppendInterval(config.endDelay).SetLoops(config.loop);
}

}  // namespace

Tween TweenUtility::StartMove(UiTransform& target, const MoveAnimationConfig& config) {
    return Unscaled(config.startDelay)
        .Append(Tween::AnchoredMoveBy(target, config.endPosition, config.durationToEndPosition).SetEase(config.ease))
        .Append(Tween::AnchoredMoveBy(target, -config.endPosition, config.durationToStartPosition).SetEase(config.ease))
        .AppendInterval(config.endDelay)
        .SetLoops(config.loop);
}

Tween TweenUtility::StartPrepareMove(UiTransform& target, const MoveAnimationConfig& config) {
    target.AnchoredPosition += config.startOffset;
    float done = config.endPosition.x != 0 ? config.startOffset.x / config.endPosition.x : 0;
    float seconds = config.durationToEndPosition * Clamp01(1 - done);
    return Unscaled(config.startDelay)
        .Append(Tween::AnchoredMoveBy(target, config.endPosition - config.startOffset, seconds).SetEase(config.ease))
        .Append(Tween::AnchoredMoveBy(target, -config.endPosition, config.durationToStartPosition).SetEase(config.ease))
        .AppendInterval(config.endDelay);
}

Tween TweenUtility::StartFade(CanvasGroup& target, const FadeAnimationConfig& config) {
    target.Alpha = config.startFadeValue;
    return Fade(target, config);
}
Tween TweenUtility::StartFade(Graphic& target, const FadeAnimationConfig& config) {
    target.SetAlpha(config.startFadeValue);
    return Fade(target, config);
}

Tween TweenUtility::StartLoopScaling(Transform& target, Vector3 baseScale, const ScaleAnimationConfig& config) {
    return Create({Tween::Scale(target, config.scale, config.duration).SetEase(config.ease),
                   Tween::Scale(target, baseScale, config.duration).SetEase(config.ease),
                   Tween::Sequence().AppendInterval(config.delay)})
        .SetLoops(config.loop);
}

Tween TweenUtility::StartLoopScaling(Transform& target, const ScaleAnimationViewConfig& config) {
    target.SetLocalScale(config.startScale);
    return Unscaled(config.startDelay)
        .Append(Tween::Scale(target, config.middleScale, config.startDuration).SetEase(config.ease))
        .AppendInterval(config.middleDelay)
        .Append(Tween::Scale(target, config.endScale, config.endDuration).SetEase(config.ease))
        .AppendInterval(config.endDelay)
        .SetLoops(config.loop);
}

Tween TweenUtility::StartLoopScalingAndFading(Transform& target, Graphic& image,
                                              const ScaleAndFadeAnimationConfig& config) {
    return ScaleAndFade(target, image, config, true);
}
Tween TweenUtility::StartLoopScalingAndShowing(Transform& target, Graphic& image,
                                               const ScaleAndFadeAnimationConfig& config) {
    return ScaleAndFade(target, image, config, false);
}

Tween TweenUtility::StartScalingAndChangeColor(Transform& target, Graphic& image,
                                               const ScaleAndChangeColorAnimationConfig& config) {
    target.SetLocalScale(config.startScale);
    image.SetColor(config.startColor);
    return Unscaled(config.delay)
        .Append(Tween::Tint(image, config.endColor, config.duration))
        .Join(Tween::Scale(target, config.endScale, config.duration))
        .Append(Tween::Tint(image, config.startColor, config.duration))
        .Join(Tween::Scale(target, config.startScale, config.duration))
        .SetEase(config.ease)
        .SetLoops(config.loop);
}

Tween TweenUtility::StartColorChanging(Graphic& image, const ChangeColorAnimationConfig& config) {
    return Create({Tween::Tint(image, config.endColor, config.duration).SetEase(config.ease),
                   Tween::Tint(image, config.startColor, config.duration).SetEase(config.ease),
                   Tween::Sequence().AppendInterval(config.delay)})
        .SetLoops(config.loop);
}

Tween TweenUtility::Create(std::initializer_list<Tween> tweens) {
    Tween sequence = Unscaled();
    for (const Tween& tween : tweens) sequence.Append(tween);
    return sequence;
}

DESCRIBE(MoveAnimationConfig, startOffset, startDelay, durationToEndPosition, durationToStartPosition, endPosition,
         endDelay, ease, loop)
DESCRIBE(FadeAnimationConfig, fadeDelay, fadeDuration, startFadeValue, middleDelay, endFadeValue, endDelay, ease, loop)
DESCRIBE(ScaleAnimationConfig, delay, scale, duration, ease, loop)
DESCRIBE(ScaleAnimationViewConfig, delay, startScale, middleScale, endScale, startDuration, endDuration, startDelay,
         middleDelay, endDelay, ease, loop)
DESCRIBE(ScaleAndFadeAnimationConfig, startDelay, endDelay, scaleDuration, startScale, endScale, fadeDelay,
         fadeDuration, startFadeValue, endFadeValue, ease, loop)
DESCRIBE(ScaleAndChangeColorAnimationConfig, delay, startScale, endScale, startColor, endColor, duration, ease, loop)
DESCRIBE(ChangeColorAnimationConfig, delay, startColor, endColor, duration, ease, loop)

}  // namespace game
