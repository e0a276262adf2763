#include "game/ui/screens/battle/ProgressionButton.h"

#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiTransform.h"

namespace game {

DESCRIBE(ProgressionButtonAnimation, sparkleTransform, sparkleConfig, iconGlowTransform, iconGlowCanvasGroup,
         iconWhiteCanvasGroup, iconColorTransform, iconColorCanvasGroup, animationEase)
DESCRIBE(ProgressionButtonView, button, buttonAnimation)

void ProgressionButtonAnimation::OnCreated() {
    _startSparklePosition = sparkleTransform->AsUi()->AnchoredPosition;
    Reset();
}
void ProgressionButtonAnimation::OnDestroyed() { StopLoops(); }

Tween ProgressionButtonAnimation::StartFirstAnimation() {
    constexpr float Part = 0.5f;  // s
    iconGlowTransform->SetSiblingIndex(iconGlowTransform->Parent()->ChildCount() - 1);
    return Tween::Sequence()
        .Append(Tween::Scale(*iconGlowTransform, 1.45f, Part))
        .Join(Tween::Alpha(*iconGlowCanvasGroup, 1, Part))
        .Join(Tween::Scale(*iconColorTransform, 1.25f, Part))
        .Join(Tween::Alpha(*iconColorCanvasGroup, 1, Part))
        .Join(Tween::Alpha(*iconWhiteCanvasGroup, 0, Part))
        .Append(Tween::Scale(*iconGlowTransform, 1.75f, Part))
        .Join(Tween::Alpha(*iconGlowCanvasGroup, 0, Part))
        .Join(Tween::Scale(*iconColorTransform, 1, Part))
        .OnComplete({this, &ProgressionButtonAnimation::StartLoopAnimation});
}

/// Ends earlier loops first, so that a reset stops all that are playing.
void ProgressionButtonAnimation::StartLoopAnimation() {
    StopLoops();
    iconGlowTransform->SetSiblingIndex(0);
    iconGlowTransform->SetLocalScale(Vector3{1});
    _moveSparkleSequence = TweenUtility::StartMove(*sparkleTransform->AsUi(), sparkleConfig);
    _glowScaleSequence = PulseGlow();
    _iconRotateSequence = ShakeIcon();
    _iconScaleSequence = PulseIcon();
}
Tween ProgressionButtonAnimation::PulseGlow() {
    return Tween::Sequence()
        .Append(Tween::Alpha(*iconGlowCanvasGroup, 1, 0.5f))
        .Append(Tween::Alpha(*iconGlowCanvasGroup, 0, 0.5f))
        .AppendInterval(1.6f)
        .SetEase(animationEase)
        .SetLoops(-1);
}
Tween ProgressionButtonAnimation::ShakeIcon() {
    Tween shake = Tween::Sequence().AppendInterval(2);
    float angle = 0;  // degrees
    for (const float next : {-15.0f, 0.0f, 20.0f, 0.0f, -15.0f, 0.0f}) {
        shake.Append(Tween::Turn(*iconColorTransform, {0, 0, next - angle}, 0.1f));
        angle = next;
    }
    return shake.SetEase(animationEase).SetLoops(-1);
}
Tween ProgressionButtonAnimation::PulseIcon() {
    return Tween::Sequence()
        .AppendInterval(2)
        .Append(Tween::Scale(*iconColorTransform, 1.25f, 0.3f))
        .Append(Tween::Scale(*iconColorTransform, 1, 0.3f))
        .SetEase(animationEase)
        .SetLoops(-1);
}

void ProgressionButtonAnimation::StopLoops() {
    for (Tween* loop : {&_moveSparkleSequence, &_glowScaleSequence, &_iconRotateSequence, &_iconScaleSequence}) {
        loop->Kill();
    }
}
void ProgressionButtonAnimation::Reset() {
    StopLoops();
    sparkleTransform->AsUi()->AnchoredPosition = _startSparklePosition;
    iconGlowCanvasGroup->Alpha = iconColorCanvasGroup->Alpha = 0;
    iconWhiteCanvasGroup->Alpha = 1;
}

void ProgressionButtonView::SetPunchAnimation(bool value) {
    if (value && !_punchSequence.IsActive()) {
        _punchSequence = buttonAnimation->StartFirstAnimation();
        return;
    }
    _punchSequence.Kill();
    buttonAnimation->Reset();
}

}  // namespace game
