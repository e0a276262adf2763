#include "game/services/statistics/FpsMonitor.h"

#include "engine/base/Format.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"

namespace game {
namespace {

const Query s_fps{"fps", "frames per second of real time",
                  [](IObjectResolver&, std::string_view) { return ToText(FpsMonitor::Instance().CurrentFPS()); }};

}  // namespace

void FpsMonitor::OnUpdate() {
    if (Clock::RealDelta() > 0) _currentFPS = 1 / Clock::RealDelta();
}

}  // namespace game
