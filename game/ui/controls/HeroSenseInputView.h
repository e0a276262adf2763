#pragma once
#include "engine/base/Color.h"
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
class ClipPlayer;
class Image;
}  // namespace engine

namespace game {
using namespace engine;

class AnimatedImage;

/// The button for the hero's sense of interesting things. It moves while one is near, and asks the device to vibrate at
/// most twice each time.
class HeroSenseInputView : public Component {
public:
    engine::Button& Button() const { return *_button; }
    Event<>& OnPlayHaptic() { return _onPlayHaptic; }
    bool IsEnabled() const { return _isAvailable; }  // false: it stays hidden
    void SetIsEnabled(bool isEnabled) { _isAvailable = isEnabled; }
    void SetIsActive(bool isActive);
    void SetIsVisible(bool isVisible);
    void SetIsLocationObjectOfInterest(bool isOfInterest);
    void PlayAnimation(bool play);
    void PlayHaptic();

protected:
    void OnEnabled() override { ShowHighlight(); }

private:
    void ShowHighlight();
    void StopAnimation();

    Image* mainIcon = nullptr;
    Color activeBackrgoundColor, disabledBackrgoundColor{1, 1, 1, 0.45f};
    ClipPlayer* _animation = nullptr;
    engine::Button* _button = nullptr;
    Ref<AnimatedImage> _animatedImage;
    Event<> _onPlayHaptic;
    bool _isAvailable = false, _isAnimationPlay = false, _isHighlighted = false;
    int _hapticPlayCounter = 0;
    DESCRIBED(HeroSenseInputView)
};

}  // namespace game
