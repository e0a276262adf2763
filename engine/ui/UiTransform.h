#pragma once
#include "engine/scene/Transform.h"

namespace engine {

class Canvas;
class CanvasGroup;
class Graphic;
class LayoutElement;
class LayoutGroup;
class Mask;

struct Rect {
    Vector2 Min{0}, Size{0};
    Vector2 Max() const { return Min + Size; }
    Vector2 Centre() const { return Min + Size * 0.5f; }
    bool Contains(Vector2 p) const {
        return p.x >= Min.x && p.y >= Min.y && p.x < Min.x + Size.x && p.y < Min.y + Size.y;
    }
    bool Overlaps(const Rect& other) const {  // more than their edges
        return other.Min.x < Max().x && other.Max().x > Min.x && other.Min.y < Max().y && other.Max().y > Min.y;
    }
};

/// A rectangle of a window: canvas units, y up; the canvas is 1080 high; Position() is in screen pixels. The fields may
/// be written at any time; positions in the world are updated at the next layout, LocalRect at once.
class UiTransform : public Transform {
public:
    Vector2 AnchorMin{0.5f}, AnchorMax{0.5f}, Pivot{0.5f}, AnchoredPosition{0}, SizeDelta{0};

    Rect LocalRect() const;  // origin at the pivot
    Vector2 Size() const;
    void SetSize(Vector2 size);               // keeps the anchors
    void SetSizeAlong(int axis, float size);  // 0: width
    void Stretch(float margin = 0);           // fills its parent
    void PlaceAt(Vector2 pixels);             // sets its AnchoredPosition, so it stays there
    void Settle();                            // updates its place at once, including its parents'
    void SettleHere();                        // only its own

    bool ScreenToLocal(Vector2 pixels, Vector2& local) const;
    /// In pixels: lower left, upper left, upper right, lower right.
    void Corners(Vector2 corners[4]) const;
    Canvas* NearestCanvas() const;

    UiTransform* AsUi() override { return this; }
    void CopyFrom(const Transform& other) override;
    bool ReadField(std::string_view name, JsonReader& reader) override;
    UiTransform* UiParent() const { return Parent() == nullptr ? nullptr : Parent()->AsUi(); }

    /// Components on the same object, for layout and drawing; they register themselves.
    struct Parts {
        engine::Canvas* Canvas = nullptr;
        CanvasGroup* Group = nullptr;
        engine::Graphic* Graphic = nullptr;
        LayoutGroup* Layout = nullptr;
        LayoutElement* Element = nullptr;
        engine::Mask* Mask = nullptr;
    } Parts;

protected:
    Transform* MakeForChild() const override { return new UiTransform; }

private:
    Vector2 AnchorPlace() const;  // relative to its parent
};

}  // namespace engine
