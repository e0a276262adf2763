#include "engine/ui/SegmentedBar.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/UiBatch.h"
#include "engine/ui/UiTransform.h"

namespace engine {

DESCRIBE_DERIVED(SegmentedBar, Graphic, SegmentCount, RemovedSegments, Width, Gap, From, To)

void SegmentedBar::Draw(UiBatch& batch) const {
    constexpr float Most = 200;
    engine::Rect rect = Rect().LocalRect();
    float radius = std::min(rect.Size.x, rect.Size.y) / 2;
    float count = std::clamp(SegmentCount, 0.0f, Most), left = std::clamp(count - RemovedSegments, 0.0f, count);
    if (radius <= 0 || count <= 0) return;
    float part = (To - From) / count, gap = count > 1 ? std::min(Gap / (radius * 6.2831853f), part / 2) : 0;

    BoxStyle style;
    style.Top = style.Bottom = Color;
    style.Radius = radius;
    style.RingWidth = Width;
    style.IsRadial = true;
    for (int i = 0; static_cast<float>(i) < left; ++i) {
        auto first = static_cast<float>(i);
        style.FillFrom = From + part * first + gap / 2;
        style.FillTo = style.FillFrom + (part - gap) * std::min(left - first, 1.0f);
        batch.Box(rect.Centre(), Vector2{radius * 2}, style);
    }
}

}  // namespace engine
