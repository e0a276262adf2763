#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/ui/UiTransform.h"

namespace game {
using namespace engine;

/// Pins an element to another one's border, at an angle: 0 is the top, increasing clockwise.
class RectTransformJoint : public Component {
public:
    float defaultAngle = 0;  // degrees, added to the others
    bool rotateConnected = false;
    bool lookFromCenter = false;  // uses the direction from the anchor to the middle of the screen
    Ref<UiTransform> anchor, connectedRect;

    void Init() { Connect(); }
    void UpdateAngle(float newAngle) { _angle = defaultAngle + newAngle; }

protected:
    void OnUpdate() override { Connect(); }

private:
    void Connect();
    float _angle = 0;
    DESCRIBED(RectTransformJoint)
};

/// Keeps an element over the middle of the screen, as far as its container allows.
class UiMoveToCenter : public Component {
public:
    bool fixedPosition = true;  // the middle of the container
    int axisType = 0;           // 0: x, 1: y
    Ref<UiTransform> container;

protected:
    void OnUpdate() override;

private:
    void MoveTo(Vector2 point);
    DESCRIBED(UiMoveToCenter)
};

}  // namespace game
