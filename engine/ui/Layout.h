#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

class UiTransform;

enum class LayoutKind : std::uint8_t { Column, Row, Grid };
DESCRIBE_ENUM(LayoutKind, Column, Row, Grid)
enum class LayoutAlign : std::uint8_t { Start, Centre, End };  // from the left, from above
DESCRIBE_ENUM(LayoutAlign, Start, Centre, End)

/// Places its children one after another.
class LayoutGroup : public Component {
public:
    LayoutKind Kind = LayoutKind::Column;
    float Left = 0, Right = 0, Top = 0, Bottom = 0;  // free room at the edges, canvas units
    float Gap = 0;
    LayoutAlign AlignX = LayoutAlign::Centre, AlignY = LayoutAlign::Centre;
    bool ControlsWidth = true, ControlsHeight = true;  // children get the size that they wish for
    bool ExpandsWidth = false, ExpandsHeight = false;  // and what is left over
    Vector2 Cell{100};                                 // of a grid
    int Columns = 0;                                   // 0: as many as fit

    LayoutGroup();
    ~LayoutGroup() override;
    float PreferredWidth() const;
    float PreferredHeight(float width) const;
    void Place();

    DESCRIBED(LayoutGroup)
};

/// Tells layout groups more than the contents do; and may let its own size follow the contents.
class LayoutElement : public Component {
public:
    Vector2 Min{0};
    Vector2 Preferred{-1};  // below 0: what the contents wish for
    Vector2 Flexible{0};    // share of what is left over
    bool IsIgnored = false;
    bool FitsWidth = false, FitsHeight = false;
    float Aspect = 0;  // width by height that is kept inside the parent; 0: none

    LayoutElement();
    ~LayoutElement() override;
    DESCRIBED(LayoutElement)
};

struct UiLayout {
    static float PreferredWidth(const UiTransform& node);
    static float PreferredHeight(const UiTransform& node, float width);
    /// Sizes and places of the node and all below it.
    static void Arrange(UiTransform& node);
};

}  // namespace engine
