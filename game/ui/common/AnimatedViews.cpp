/*
 * Plays tweens on widgets for as long as they are enabled. AnimatedView starts a tween in
 * OnEnabled unless one is playing and kills it in OnDisabled; the derived classes supply it
 * through Start, built from their described configs. The running tween has to be held in
 * _sequence, since that is the one OnDisabled kills. MoveView also remembers the position and
 * restores it.
 */
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTransform.h"
#include "game/common/tweens/TweenUtility.h"

// Widgets that animate themselves while they are shown.

namespace game {
namespace {

/// One tween that plays while the widget is shown.
class AnimatedView : public Component {
protected:
    virtual Tween Start() = 0;
    void OnEnabled() override {
        if (!_sequence.IsPlaying()) _sequence = Start();
    }
    void OnDisabled() override { _sequence.Kill(); }
    // The widget's own object must have an Image.
    Image& OwnImage() const { return *Object().Get<Image>(); }

    Tween _sequence;
};

class FadeImageView : public AnimatedView {
    Tween Start() override { return TweenUtility::StartFade(OwnImage(), animationConfig); }
    FadeAnimationConfig animationConfig;
    DESCRIBED(FadeImageView)
};
DESCRIBE(FadeImageView, animationConfig)

/// A window part that slides in, and returns to its old place when hidden.
class MoveView : public AnimatedView {
protected:
    void OnEnabled() override {
        // Taken before Start moves the part. While a tween is playing, the part may be anywhere
        // along its way, so the earlier value is kept.
        if (!_sequence.IsPlaying()) _startPosition = Rectangle().AnchoredPosition;
        AnimatedView::OnEnabled();
    }
    void OnDisabled() override {
        // Has to come before the base call, which kills the tween: after that, IsActive would no
        // longer report it.
        if (_sequence.IsActive()) Rectangle().AnchoredPosition = _startPosition;
        AnimatedView::OnDisabled();
    }
    Tween Start() override { return TweenUtility::StartMove(Rectangle(), config); }
    UiTransform& Rectangle() const { return *Object().GetUiTransform(); }

    MoveAnimationConfig config;

private:
    Vector2 _startPosition{0};
    DESCRIBED(MoveView)
};
DESCRIBE(MoveView, config)

/// A window part that first moves into place, then slides.
class MoveWithPrepareView : public MoveView {
    Tween Start() override {
        // _sequence holds the preparing tween first, so hiding the widget at this stage kills that
        // one and the slide doesn't begin.
        return TweenUtility::StartPrepareMove(Rectangle(), config).OnComplete({this, &MoveWithPrepareView::Slide});
    }
    // Names MoveView's Start explicitly: a plain Start() would pick this class's override and
    // prepare again. Storing the result lets OnDisabled kill the slide too.
    void Slide() { _sequence = MoveView::Start(); }
    DESCRIBED(MoveWithPrepareView)
};
DESCRIBE_DERIVED(MoveWithPrepareView, MoveView)

class PulseAndFadeView : public AnimatedView {
    Tween Start() override {
        return TweenUtility::StartLoopScalingAndFading(GetTransform(), OwnImage(), animationConfig);
    }
    ScaleAndFadeAnimationConfig animationConfig;
    DESCRIBED(PulseAndFadeView)
};
DESCRIBE(PulseAndFadeView, animationConfig)

class PulseAndShowView : public AnimatedView {
    Tween Start() override {
        return TweenUtility::StartLoopScalingAndShowing(GetTransform(), OwnImage(), animationConfig);
    }
    ScaleAndFadeAnimationConfig animationConfig;
    DESCRIBED(PulseAndShowView)
};
DESCRIBE(PulseAndShowView, animationConfig)

class PulseView : public AnimatedView {
    Tween Start() override {
        // A loop killed midway can leave the scale between its two ends, so each start goes back
        // to the base.
        GetTransform().SetLocalScale(baseScale);
        return TweenUtility::StartLoopScaling(GetTransform(), baseScale, scaleAnimationConfig);
    }
    ScaleAnimationConfig scaleAnimationConfig;
    Vector3 baseScale{1};
    DESCRIBED(PulseView)
};
DESCRIBE(PulseView, scaleAnimationConfig, baseScale)

class ScaleView : public AnimatedView {
    Tween Start() override { return TweenUtility::StartLoopScaling(GetTransform(), scaleAnimationConfig); }
    ScaleAnimationViewConfig scaleAnimationConfig;
    DESCRIBED(ScaleView)
};
DESCRIBE(ScaleView, scaleAnimationConfig)

}  // namespace
}  // namespace game
