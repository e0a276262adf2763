#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

class UiTransform;

enum class LayoutKind : std::uint8_t { Column, Row, Grid };
DESCRIBE_ENUM(LayoutKind, Column, Row, Grid)
enum class LayoutAlign : std::uint8_t { Start, Centre, End };  // from the left, from the top
DESCRIBE_ENUM(LayoutAlign, Start, Centre, End)

/// Places its children one after another.
class LayoutGroup : public Component {
public:
    LayoutKind Kind = LayoutKind::Column;
    float Left = 0, Right = 0, Top = 0, Bottom = 0;  // padding, canvas units
    float Gap = 0;
    LayoutAlign AlignX = LayoutAlign::Centre, AlignY = LayoutAlign::Centre;
    bool ControlsWidth = true, ControlsHeight = true;  // children get their preferred size
    bool ExpandsWidth = false, ExpandsHeight = false;  // and share the remaining room
    Vector2 Cell{100};                                 // for a grid
    int Columns = 0;                                   // 0: as many as fit

    LayoutGroup();
    ~LayoutGroup() override;
    float PreferredWidth() const;
    float PreferredHeight(float width) const;
    void Place();

    DESCRIBED(LayoutGroup)
};

/// Sizes for layout groups that differ from those of the contents; can also adapt its own size to the contents.
class LayoutElement : public Component {
public:
    Vector2 Min{0};
    Vector2 Preferred{-1};  // below 0: that of the contents
    Vector2 Flexible{0};    // share of the remaining room
    bool IsIgnored = false;
    bool FitsWidth = false, FitsHeight = false;
    float Aspect = 0;  // width divided by height, kept while fitting into the parent; 0: none

    LayoutElement();
    ~LayoutElement() override;
    DESCRIBED(LayoutElement)
};

struct UiLayout {
    static float PreferredWidth(const UiTransform& node);
    static float PreferredHeight(const UiTransform& node, float width);
    /// Calculates sizes and places of the node and everything below it.
    static void Arrange(UiTransform& node);
};

}  // namespace engine
