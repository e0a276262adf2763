#include "engine/ui/SafeArea.h"

#include "engine/loop/FrameLoop.h"
#include "engine/render/Camera.h"

namespace engine {
namespace {

std::optional<Rect> s_area;
const ResetHook s_reset{[] { s_area.reset(); }};

}  // namespace

Rect SafeArea::Get() {
    return s_area.value_or(Rect{{0, 0}, {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}});
}
void SafeArea::Set(std::optional<Rect> pixels) { s_area = pixels; }

}  // namespace engine
