#pragma once
#include <string>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/effects/EffectRenderer.h"
#include "engine/ui/Text.h"

namespace engine {

/// Text in the world, readable from its object's front. CanvasGroups on the object and above it set its opacity.
class WorldText : public EffectRenderer {
public:
    std::string Value;
    float Size = 0.4f;  // m, of a line
    FontStyle Style = FontStyle::Bold;
    TextAlign Align = TextAlign::Centre;
    engine::Color Color;
    bool FacesCamera = false;

    void SetText(std::string_view text) { Value = text; }
    void SetColor(engine::Color color) { Color = color; }
    void Draw(EffectBatch& batch) const override;

protected:
    Bounds MeasureBounds() const override;

private:
    DESCRIBED(WorldText)
};

}  // namespace engine
