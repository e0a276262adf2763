#include "game/common/scene/RoundedShapes.h"

#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiTransform.h"

namespace game {

void EllipsePropertySetter::OnUpdate() {
    if (auto* image = Object().Get<Image>()) {
        image->Radius = std::abs(image->Rect().Size().x / 2 * std::sin(Clock::Time() * speed));
    }
}

void RectPropertySetterBySlider::OnUpdate() {
    auto* image = Object().Get<Image>();
    auto* slider = Object().GetInChildren<Slider>();
    if (image != nullptr && slider != nullptr) image->Radius = slider->Value() * image->Rect().Size().x;
}

void Rotator::OnUpdate() {
    GetTransform().SetLocalRotation(GetTransform().LocalRotation() * AngleAxis(90 * Clock::Delta(), {0, 1, 0}));
}

DESCRIBE(EllipsePropertySetter, speed)
DESCRIBE(RectPropertySetterBySlider)
DESCRIBE(Rotator)

}  // namespace game
