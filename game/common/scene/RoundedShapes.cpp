#include "game/common/scene/RoundedShapes.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiBatch.h"
#include "engine/ui/UiTransform.h"

namespace game {

void EllipsePropertySetter::OnCreated() {
    auto* image = Object().Get<Image>();
    if (image == nullptr) return;
    Color = image->Color;
    image->SetEnabled(false);
}

void EllipsePropertySetter::OnUpdate() {
    _size = Rect().Size();
    const float wide = std::abs(_size.x / 2 * std::sin(Clock::Time() * speed));
    _radius = {wide, _size.x / 2 - wide};
}

void EllipsePropertySetter::Draw(UiBatch& batch) const {
    constexpr int Steps = 8;  // per corner
    const Vector2 middle = Rect().LocalRect().Centre(), half = _size * 0.5f;
    const Vector2 radius{std::min(_radius.x, half.x), std::min(_radius.y, half.y)};
    const auto at = [&](int step) {
        const int corner = step / (Steps + 1) % 4;
        const float turn = (static_cast<float>(corner) + static_cast<float>(step % (Steps + 1)) / Steps) * 1.5707964f;
        const Vector2 side{corner == 0 || corner == 3 ? 1 : -1, corner < 2 ? 1 : -1};
        return middle + side * (half - radius) + Vector2{std::cos(turn), std::sin(turn)} * radius;
    };
    const engine::Color colors[] = {Color, Color, Color};
    for (int i = 0; i < 4 * (Steps + 1); ++i) {
        const Vector2 corners[] = {middle, at(i), at(i + 1)};
        batch.Triangle(corners, colors);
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
