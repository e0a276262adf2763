#pragma once
#include <string>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/effects/EffectRenderer.h"
#include "engine/ui/Text.h"

namespace engine {

/// Letters that stand in the world, to be read from their object's front. A CanvasGroup on the object, or on one above
/// it, sets how far they are seen.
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
