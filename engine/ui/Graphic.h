#pragma once
#include "engine/base/Color.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

class UiBatch;
class UiTransform;

/// Something visible in a window.
class Graphic : public Component {
public:
    engine::Color Color;
    bool IsDrawn = true;  // its children are drawn in any case
    bool IsTouchable = true;
    bool IsCutByMasks = true;

    Graphic();
    ~Graphic() override;
    UiTransform& Rect() const;
    void SetColor(engine::Color color) { Color = color; }
    void SetAlpha(float alpha) { Color.A = alpha; }

    virtual void Draw(UiBatch& batch) const = 0;
    /// The size needed to show all of it; the height may depend on the width it gets. Below 0: no preference.
    virtual float PreferredWidth() const { return -1; }
    virtual float PreferredHeight(float /*width*/) const { return -1; }

    DESCRIBED(Graphic)
};

}  // namespace engine
