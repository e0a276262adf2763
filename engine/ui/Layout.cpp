#include "engine/ui/Layout.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Recycled.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UiTransform.h"

namespace engine {
namespace {

bool TakesPart(const UiTransform& child) {
    return child.Object().IsActive() && !child.Object().IsDoomed() &&
           (child.Parts.Element == nullptr || !child.Parts.Element->IsIgnored);
}

template <class Each> void ForChildren(const UiTransform& node, const Each& each) {
    for (int i = 0; i < node.ChildCount(); ++i) {
        UiTransform* child = node.Child(i)->AsUi();
        if (child != nullptr && TakesPart(*child)) each(*child);
    }
}

float Least(const UiTransform& node, int axis) {
    return node.Parts.Element == nullptr ? 0 : node.Parts.Element->Min[axis];
}
float Flexible(const UiTransform& node, int axis) {
    return node.Parts.Element == nullptr ? 0 : node.Parts.Element->Flexible[axis];
}

struct Part {
    UiTransform* Node;
    float Wish, Size;
};

/// Gives each its preferred size; a shortage is taken from those above their minimum, a surplus goes to flexible ones.
void Share(ShortList<Part>& parts, float room, int axis, bool expands) {
    float sum = 0, flexible = 0, spare = 0;
    for (Part& part : parts) {
        part.Size = part.Wish;
        sum += part.Wish;
        flexible += Flexible(*part.Node, axis);
        spare += std::max(part.Wish - Least(*part.Node, axis), 0.0f);
    }
    float left = room - sum;
    if (left < 0 && spare > 0) {
        float taken = std::min(-left / spare, 1.0f);
        for (Part& part : parts) part.Size -= std::max(part.Wish - Least(*part.Node, axis), 0.0f) * taken;
    } else if (left > 0 && flexible > 0) {
        for (Part& part : parts) part.Size += left * Flexible(*part.Node, axis) / flexible;
    } else if (left > 0 && expands && !parts.empty()) {
        for (Part& part : parts) part.Size += left / static_cast<float>(parts.size());
    }
}

float AlignedStart(LayoutAlign align, float free) {
    return align == LayoutAlign::Start ? 0 : align == LayoutAlign::Centre ? free / 2 : free;
}

void PutAt(UiTransform& child, float x, float down, float width, float height) {
    child.AnchorMin = child.AnchorMax = {0, 1};
    child.SizeDelta = {width, height};
    child.AnchoredPosition = {x + child.Pivot.x * width, -down - (1 - child.Pivot.y) * height};
}

}  // namespace

DESCRIBE(LayoutGroup, Kind, Left, Right, Top, Bottom, Gap, AlignX, AlignY, ControlsWidth, ControlsHeight, ExpandsWidth,
         ExpandsHeight, Cell, Columns)
DESCRIBE(LayoutElement, Min, Preferred, Flexible, IsIgnored, FitsWidth, FitsHeight, Aspect)

LayoutGroup::LayoutGroup() {
    if (UiTransform* rect = Object().GetUiTransform()) rect->Parts.Layout = this;
}
LayoutGroup::~LayoutGroup() = default;
LayoutElement::LayoutElement() {
    if (UiTransform* rect = Object().GetUiTransform()) rect->Parts.Element = this;
}
LayoutElement::~LayoutElement() = default;

float UiLayout::PreferredWidth(const UiTransform& node) {
    const auto& parts = node.Parts;
    if (parts.Element != nullptr && parts.Element->Preferred.x >= 0)
        return std::max(parts.Element->Preferred.x, parts.Element->Min.x);
    float wish = -1;
    if (parts.Layout != nullptr) wish = parts.Layout->PreferredWidth();
    if (parts.Graphic != nullptr) wish = std::max(wish, parts.Graphic->PreferredWidth());
    if (wish < 0) wish = parts.Element != nullptr ? 0 : node.Size().x;
    return std::max(wish, Least(node, 0));
}

float UiLayout::PreferredHeight(const UiTransform& node, float width) {
    const auto& parts = node.Parts;
    if (parts.Element != nullptr && parts.Element->Preferred.y >= 0)
        return std::max(parts.Element->Preferred.y, parts.Element->Min.y);
    float wish = -1;
    if (parts.Layout != nullptr) wish = parts.Layout->PreferredHeight(width);
    if (parts.Graphic != nullptr) wish = std::max(wish, parts.Graphic->PreferredHeight(width));
    if (wish < 0) wish = parts.Element != nullptr ? 0 : node.Size().y;
    return std::max(wish, Least(node, 1));
}

float LayoutGroup::PreferredWidth() const {
    const UiTransform& node = *Object().GetUiTransform();
    float sum = 0, most = 0;
    int count = 0;
    ForChildren(node, [&](UiTransform& child) {
        float width = Kind == LayoutKind::Grid ? Cell.x
                      : ControlsWidth          ? UiLayout::PreferredWidth(child)
                                               : child.Size().x;
        sum += width;
        most = std::max(most, width);
        ++count;
    });
    float gaps = Gap * static_cast<float>(std::max(count - 1, 0));
    if (Kind == LayoutKind::Grid && Columns > 0) {
        int columns = std::min(Columns, std::max(count, 1));
        return Left + Right + Cell.x * static_cast<float>(columns) + Gap * static_cast<float>(columns - 1);
    }
    return Left + Right + (Kind == LayoutKind::Column ? most : sum + gaps);
}

float LayoutGroup::PreferredHeight(float width) const {
    const UiTransform& node = *Object().GetUiTransform();
    float room = width - Left - Right;
    ShortList<Part> parts;
    ForChildren(node, [&](UiTransform& child) {
        parts.push_back({&child, ControlsWidth ? UiLayout::PreferredWidth(child) : child.Size().x, 0});
    });
    auto count = static_cast<float>(parts.size());
    if (Kind == LayoutKind::Grid) {
        float columns =
            Columns > 0 ? static_cast<float>(Columns) : std::max(std::floor((room + Gap) / (Cell.x + Gap)), 1.0f);
        float rows = std::ceil(count / columns);
        return Top + Bottom + rows * Cell.y + Gap * std::max(rows - 1, 0.0f);
    }
    float sum = 0, most = 0;
    if (Kind == LayoutKind::Row && ControlsWidth) Share(parts, room - Gap * std::max(count - 1, 0.0f), 0, ExpandsWidth);
    for (Part& part : parts) {
        float own = Kind == LayoutKind::Row ? (ControlsWidth ? part.Size : part.Wish)
                    : ControlsWidth ? (ExpandsWidth || Flexible(*part.Node, 0) > 0 ? room : std::min(part.Wish, room))
                                    : part.Wish;
        float height = ControlsHeight ? UiLayout::PreferredHeight(*part.Node, own) : part.Node->Size().y;
        sum += height;
        most = std::max(most, height);
    }
    return Top + Bottom + (Kind == LayoutKind::Row ? most : sum + Gap * std::max(count - 1, 0.0f));
}

void LayoutGroup::Place() {
    UiTransform& node = *Object().GetUiTransform();
    Vector2 size = node.Size();
    Vector2 room{size.x - Left - Right, size.y - Top - Bottom};
    ShortList<Part> parts;
    ForChildren(node, [&](UiTransform& child) { parts.push_back({&child, 0, 0}); });
    if (parts.empty()) return;
    float gaps = Gap * static_cast<float>(parts.size() - 1);

    if (Kind == LayoutKind::Grid) {
        int columns = Columns > 0 ? Columns : std::max(static_cast<int>((room.x + Gap) / (Cell.x + Gap)), 1);
        int used = std::min(columns, static_cast<int>(parts.size()));
        int rows = (static_cast<int>(parts.size()) + columns - 1) / columns;
        float startX = Left + AlignedStart(AlignX, room.x - static_cast<float>(used) * (Cell.x + Gap) + Gap);
        float startY = Top + AlignedStart(AlignY, room.y - static_cast<float>(rows) * (Cell.y + Gap) + Gap);
        for (std::size_t i = 0; i < parts.size(); ++i) {
            auto column = static_cast<float>(static_cast<int>(i) % columns),
                 row = static_cast<float>(static_cast<int>(i) / columns);
            PutAt(*parts[i].Node, startX + column * (Cell.x + Gap), startY + row * (Cell.y + Gap), Cell.x, Cell.y);
        }
        return;
    }

    bool isRow = Kind == LayoutKind::Row;
    ShortList<float> widths;
    for (Part& part : parts) part.Wish = ControlsWidth ? UiLayout::PreferredWidth(*part.Node) : part.Node->Size().x;
    if (isRow && ControlsWidth) {
        Share(parts, room.x - gaps, 0, ExpandsWidth);
        for (const Part& part : parts) widths.push_back(part.Size);
    } else {
        for (const Part& part : parts) {
            bool fills = ControlsWidth && !isRow && (ExpandsWidth || Flexible(*part.Node, 0) > 0);
            widths.push_back(fills ? room.x : ControlsWidth && !isRow ? std::min(part.Wish, room.x) : part.Wish);
        }
    }
    ShortList<float> heights;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        parts[i].Wish = ControlsHeight ? UiLayout::PreferredHeight(*parts[i].Node, widths[i]) : parts[i].Node->Size().y;
    }
    if (!isRow && ControlsHeight) {
        Share(parts, room.y - gaps, 1, ExpandsHeight);
        for (const Part& part : parts) heights.push_back(part.Size);
    } else {
        for (const Part& part : parts) {
            bool fills = ControlsHeight && isRow && (ExpandsHeight || Flexible(*part.Node, 1) > 0);
            heights.push_back(fills ? room.y : part.Wish);
        }
    }
    float used = gaps;
    for (float part : isRow ? widths : heights) used += part;
    float along = isRow ? Left + AlignedStart(AlignX, room.x - used) : Top + AlignedStart(AlignY, room.y - used);
    for (std::size_t i = 0; i < parts.size(); ++i) {
        float x = isRow ? along : Left + AlignedStart(AlignX, room.x - widths[i]);
        float down = isRow ? Top + AlignedStart(AlignY, room.y - heights[i]) : along;
        PutAt(*parts[i].Node, x, down, widths[i], heights[i]);
        along += (isRow ? widths[i] : heights[i]) + Gap;
    }
}

void UiLayout::Arrange(UiTransform& node) {
    if (!node.Object().IsActiveInHierarchy() || node.Object().IsDoomed()) return;
    const UiTransform* parent = node.UiParent();
    bool isRoot = node.Parts.Canvas != nullptr && node.Parts.Canvas->IsRoot();
    if (parent != nullptr && !isRoot) {
        if (const LayoutElement* element = node.Parts.Element) {
            bool isPlaced = parent->Parts.Layout != nullptr && !element->IsIgnored;
            if (element->FitsWidth && !isPlaced) node.SetSizeAlong(0, PreferredWidth(node));
            if (element->FitsHeight && !isPlaced) node.SetSizeAlong(1, PreferredHeight(node, node.Size().x));
            if (element->Aspect > 0) {
                Vector2 outer = parent->Size();
                Vector2 size = outer.x / std::max(outer.y, 1e-3f) > element->Aspect
                                   ? Vector2{outer.y * element->Aspect, outer.y}
                                   : Vector2{outer.x, outer.x / element->Aspect};
                node.SetSize(size);
            }
        }
        node.SettleHere();
    }
    if (node.Parts.Layout != nullptr) node.Parts.Layout->Place();
    for (int i = 0; i < node.ChildCount(); ++i) {
        if (UiTransform* child = node.Child(i)->AsUi()) Arrange(*child);
    }
}

}  // namespace engine
