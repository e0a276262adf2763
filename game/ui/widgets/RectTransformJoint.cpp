#include "game/ui/widgets/RectTransformJoint.h"

#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Quaternion.h"
#include "engine/scene/SceneObject.h"
#include "game/common/math/Vector2Utility.h"
#include "game/ui/widgets/UiUtility.h"

namespace game {

void RectTransformJoint::Connect() {
    if (!anchor || !connectedRect) return;
    if (lookFromCenter) {
        Vector2 way = UiUtility::ScreenCenter() - Vector2(anchor->Position());
        UpdateAngle(std::atan2(way.x, way.y) * DegreesPerRadian);
    }
    Vector2 size = anchor->Size() * Vector2(anchor->WorldScale());
    Vector2 border = Vector2Utility::GetPointOnRect(size, _angle);
    connectedRect->PlaceAt(Vector2(anchor->Position() + anchor->Rotation() * Vector3{border, 0}));
    if (rotateConnected) connectedRect->SetRotation(FromEuler({0, 0, 360 - _angle}));
}

void UiMoveToCenter::OnUpdate() {
    const UiTransform* own = Object().GetUiTransform();
    if (!container || own == nullptr) return;
    Vector2 middle = Vector2(container->ToWorld({container->LocalRect().Centre(), 0}));
    if (fixedPosition) return MoveTo(middle);
    Vector2 reach = (container->Size() - own->Size()) * Vector2(container->WorldScale()) * 0.5f;
    float left = middle.x - reach.x, right = middle.x + reach.x, screen = UiUtility::ScreenCenter().x;
    if (screen < left) {
        MoveTo({left, middle.y});
    } else if (screen > right) {
        MoveTo({right, middle.y});
    } else if (screen > left && screen < right) {
        MoveTo(UiUtility::ScreenCenter());
    }
}

void UiMoveToCenter::MoveTo(Vector2 point) {
    UiTransform& own = *Object().GetUiTransform();
    Vector2 place = Vector2(own.Position());
    if (axisType == 0) place.x = point.x;
    if (axisType == 1) place.y = point.y;
    own.PlaceAt(place);
}

DESCRIBE(RectTransformJoint, defaultAngle, rotateConnected, lookFromCenter, anchor, connectedRect)
DESCRIBE(UiMoveToCenter, fixedPosition, axisType, container)

}  // namespace game
