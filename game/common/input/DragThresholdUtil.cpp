#include "game/common/input/DragThresholdUtil.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/FrameLoop.h"
#include "engine/program/Device.h"
#include "engine/ui/PointerEvents.h"

namespace game {
namespace {

constexpr float UsualDotsPerInch = 160;
bool s_isUsed = false;
const ResetHook s_reset{[] { s_isUsed = false; }};

}  // namespace

float DragThresholdUtil::ThresholdFor(float pixels, float dotsPerInch) {
    return std::max(pixels, std::trunc(dotsPerInch * pixels / UsualDotsPerInch));
}

void DragThresholdUtil::Apply(int pixels) {
    UiInput::SetDragThreshold(ThresholdFor(static_cast<float>(pixels), Device::DotsPerInch()));
}

void DragThresholdUtil::OnStart() {
    if (std::exchange(s_isUsed, true)) return;
    UiInput::SetDragThreshold(ThresholdFor(UiInput::DragThreshold(), Device::DotsPerInch()));
}

DESCRIBE(DragThresholdUtil)

}  // namespace game
