#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/ui/Graphic.h"

namespace game {
using namespace engine;

/// Stands in for its picture, with oval corners that grow wide and narrow.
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

/// The corners of its picture follow the slider below it.
class RectPropertySetterBySlider : public Component {
protected:
    void OnUpdate() override;
    DESCRIBED(RectPropertySetterBySlider)
};

/// A quarter turn a second. There is another one that is set up.
class Rotator : public Component {
protected:
    void OnUpdate() override;
    DESCRIBED(Rotator)
};

}  // namespace game
