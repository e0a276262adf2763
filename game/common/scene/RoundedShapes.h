#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/ui/Graphic.h"

namespace game {
using namespace engine;

/// Replaces its picture by a shape with oval corners that grow wide and narrow.
class EllipsePropertySetter : public Graphic {
public:
    float speed = 1;  // radians per second
    void Draw(UiBatch& batch) const override;

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    Vector2 _size{0}, _radius{0};  // canvas units
    DESCRIBED(EllipsePropertySetter)
};

/// Rounds its picture's corners according to the slider below it.
class RectPropertySetterBySlider : public Component {
protected:
    void OnUpdate() override;
    DESCRIBED(RectPropertySetterBySlider)
};

/// Makes a quarter turn per second. Another Rotator has settings.
class Rotator : public Component {
protected:
    void OnUpdate() override;
    DESCRIBED(Rotator)
};

}  // namespace game
