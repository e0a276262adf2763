// Small helpers used in windows' files.
#include "engine/base/AnimationCurve.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/UiTransform.h"

namespace game {
using namespace engine;
namespace {

/// A picture that blinks along a curve, once or forever.
class BlinkImage : public Component {
protected:
    void OnEnabled() override {
        _routine.Stop();
        _routine = StartRoutine(Blink());
    }

private:
    Routine Blink() {
        for (float time = 0; time <= duration;) {
            image->SetAlpha(alphaCurve.Evaluate(time / duration));
            co_await NextFrame{};
            time += Clock::Delta();
            if (time > duration && loop) time = 0;
        }
    }

    Image* image = nullptr;
    float duration = 1;  // s
    AnimationCurve alphaCurve = AnimationCurve::Linear();
    bool loop = false;
    Routine _routine;
    DESCRIBED(BlinkImage)
};
DESCRIBE(BlinkImage, image, duration, alphaCurve, loop)

/// As wide as its contents, up to a limit.
class ContentSizeFitterMaxWidth : public Component {
protected:
    void OnEnabled() override { OnUpdate(); }
    void OnUpdate() override {
        auto& fitter = *Object().GetOrAdd<LayoutElement>();
        fitter.FitsWidth = Object().Get<LayoutGroup>()->PreferredWidth() <= _maxWidth;
        if (!fitter.FitsWidth) GetTransform().AsUi()->SetSizeAlong(0, _maxWidth);
    }

private:
    float _maxWidth = 0;  // canvas units
    DESCRIBED(ContentSizeFitterMaxWidth)
};
DESCRIBE(ContentSizeFitterMaxWidth, _maxWidth)

/// A square that is larger on taller screens.
class ProportionalResizer : public Component {
protected:
    void OnEnabled() override {
        const float size = preferredSize * static_cast<float>(Screen::Height()) / preferredScreenHeight;
        rectTransform->AsUi()->SetSize(Vector2{size});
    }

private:
    Transform* rectTransform = nullptr;
    float preferredScreenHeight = 1080;  // pixels
    float preferredSize = 100;
    DESCRIBED(ProportionalResizer)
};
DESCRIBE(ProportionalResizer, rectTransform, preferredScreenHeight, preferredSize)

}  // namespace
}  // namespace game
