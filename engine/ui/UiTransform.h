#pragma once
#include "engine/scene/Transform.h"

namespace engine {

struct Rect {
    Vector2 Min{0}, Size{0};
};

class UiTransform : public Transform {  // canvas units, y up; the canvas is 1080 high; Position() is in screen pixels
public:
    Vector2 AnchorMin{0.5f}, AnchorMax{0.5f}, Pivot{0.5f}, AnchoredPosition{0}, SizeDelta{0};
    Rect LocalRect() const;  // origin at the pivot
};

}  // namespace engine
