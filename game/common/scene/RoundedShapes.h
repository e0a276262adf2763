#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// The corners of its picture grow and shrink.
class EllipsePropertySetter : public Component {
public:
    float speed = 1;  // radians per second

protected:
    void OnUpdate() override;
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
