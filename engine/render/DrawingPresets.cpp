/*
 * Applies one of the quality levels listed in an asset to the drawing settings and remembers which
 * level was asked for.
 */
#include "engine/render/DrawingPresets.h"

#include "engine/base/Math.h"
#include "engine/loop/FrameLoop.h"
#include "engine/render/Drawing.h"
#include "engine/scene/Assets.h"

namespace engine {

DESCRIBE(DrawingPresets::Preset, ShadowSize, Samples, SmallestSize)
DESCRIBE(DrawingPresets, Presets)

namespace {
int s_current = -1;
const ResetHook s_reset{[] { s_current = -1; }};
}  // namespace

int DrawingPresets::Current() { return s_current; }

void DrawingPresets::Choose(int level) {
    // Kept as given, before the asset is looked at: with three presets, a level of 7 applies the
    // last one, yet Current returns 7.
    s_current = level;
    const auto* presets = Assets::TryLoad<DrawingPresets>("DrawingPresets");
    if (presets == nullptr || presets->Presets.empty()) return;
    const Preset& preset = presets->Presets[Clamp(level, 0, static_cast<int>(presets->Presets.size()) - 1)];
    Drawing::Settings& settings = Drawing::GetSettings();
    settings.ShadowSize = preset.ShadowSize;
    settings.Samples = preset.Samples;
    settings.SmallestSize = preset.SmallestSize;
}

}  // namespace engine
