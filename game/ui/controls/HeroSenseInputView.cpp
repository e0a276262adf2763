#include "game/ui/controls/HeroSenseInputView.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/ui/widgets/AnimatedImage.h"

namespace game {

DESCRIBE(HeroSenseInputView, mainIcon, activeBackrgoundColor, disabledBackrgoundColor, _animation, _button,
         _animatedImage)

void HeroSenseInputView::SetIsActive(bool isActive) {
    mainIcon->SetColor(isActive ? activeBackrgoundColor : disabledBackrgoundColor);
}
void HeroSenseInputView::SetIsVisible(bool isVisible) {
    Object().SetActive(_isAvailable && isVisible);
    if (!_isAvailable) return;
    if (_animatedImage) _animatedImage->SetIsEnabled(isVisible);
    ShowHighlight();
}
void HeroSenseInputView::SetIsLocationObjectOfInterest(bool isOfInterest) {
    SetIsActive(isOfInterest);
    _isHighlighted = true;
    StopAnimation();
}
void HeroSenseInputView::PlayAnimation(bool play) {
    _isAnimationPlay = play;
    play ? _animation->Play() : StopAnimation();
}
void HeroSenseInputView::PlayHaptic() {
    constexpr int HapticPlayCount = 2;
    if (_hapticPlayCounter >= HapticPlayCount) return;
    ++_hapticPlayCounter;
    _onPlayHaptic();
}

void HeroSenseInputView::ShowHighlight() {
    if (!_isHighlighted) return;
    _isAnimationPlay ? _animation->Play() : StopAnimation();
}
/// Returns to the first frame, and allows the device to vibrate again.
void HeroSenseInputView::StopAnimation() {
    _hapticPlayCounter = 0;
    _animation->Rewind();
    _animation->Sample();
    _animation->Stop();
}

}  // namespace game
