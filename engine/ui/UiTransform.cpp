#include "engine/ui/UiTransform.h"

#include <glm/common.hpp>

#include "engine/base/JsonReader.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace engine {

Vector2 UiTransform::Size() const {
    const UiTransform* parent = UiParent();
    if (parent == nullptr || (Parts.Canvas != nullptr && Parts.Canvas->IsRoot())) return SizeDelta;
    if (AnchorMin == AnchorMax) return SizeDelta;
    return parent->Size() * (AnchorMax - AnchorMin) + SizeDelta;
}

Rect UiTransform::LocalRect() const {
    Vector2 size = Size();
    return {-Pivot * size, size};
}

void UiTransform::SetSize(Vector2 size) {
    const UiTransform* parent = UiParent();
    Vector2 whole = parent == nullptr ? Vector2{0} : parent->Size();
    SizeDelta = size - whole * (AnchorMax - AnchorMin);
}
void UiTransform::SetSizeAlong(int axis, float size) {
    Vector2 now = Size();
    now[axis] = size;
    SetSize(now);
}
void UiTransform::Stretch(float margin) {
    AnchorMin = Vector2{0};
    AnchorMax = Vector2{1};
    AnchoredPosition = Vector2{0};
    SizeDelta = Vector2{-2 * margin};
}

void UiTransform::Settle() {
    UiTransform* parent = UiParent();
    if (parent == nullptr || (Parts.Canvas != nullptr && Parts.Canvas->IsRoot())) return;
    parent->Settle();
    SettleHere();
}

Vector2 UiTransform::AnchorPlace() const {
    Rect outer = UiParent()->LocalRect();
    return outer.Min + outer.Size * glm::mix(AnchorMin, AnchorMax, Pivot);
}

void UiTransform::PlaceAt(Vector2 pixels) {
    UiTransform* parent = UiParent();
    if (parent == nullptr) return;
    parent->Settle();
    AnchoredPosition = Vector2(parent->ToLocal({pixels, parent->Position().z})) - AnchorPlace();
    SettleHere();
}

void UiTransform::SettleHere() {
    if (UiParent() == nullptr) return;
    Vector2 place = AnchorPlace() + AnchoredPosition;
    Vector3 local{place, LocalPosition().z};
    if (local != LocalPosition()) SetLocalPosition(local);
}

bool UiTransform::ScreenToLocal(Vector2 pixels, Vector2& local) const {
    local = Vector2(ToLocal({pixels, Position().z}));
    return true;
}

void UiTransform::Corners(Vector2 corners[4]) const {
    Rect rect = LocalRect();
    Vector2 low = rect.Min, high = rect.Max();
    Vector2 local[] = {low, {low.x, high.y}, high, {high.x, low.y}};
    for (int i = 0; i < 4; ++i) corners[i] = Vector2(ToWorld({local[i], 0}));
}

Canvas* UiTransform::NearestCanvas() const {
    for (const UiTransform* at = this; at != nullptr; at = at->UiParent()) {
        if (at->Parts.Canvas != nullptr) return at->Parts.Canvas;
    }
    return nullptr;
}

void UiTransform::CopyFrom(const Transform& other) {
    Transform::CopyFrom(other);
    const auto* source = dynamic_cast<const UiTransform*>(&other);
    if (source == nullptr) return;
    AnchorMin = source->AnchorMin;
    AnchorMax = source->AnchorMax;
    Pivot = source->Pivot;
    AnchoredPosition = source->AnchoredPosition;
    SizeDelta = source->SizeDelta;
}

bool UiTransform::ReadField(std::string_view name, JsonReader& reader) {
    Vector2* field = name == "anchorMin"          ? &AnchorMin
                     : name == "anchorMax"        ? &AnchorMax
                     : name == "pivot"            ? &Pivot
                     : name == "anchoredPosition" ? &AnchoredPosition
                     : name == "sizeDelta"        ? &SizeDelta
                                                  : nullptr;
    if (field == nullptr) return false;
    reader.Read(*field);
    return true;
}

}  // namespace engine
