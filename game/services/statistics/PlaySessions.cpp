#include "game/services/statistics/PlaySessions.h"

#include "engine/loop/FrameLoop.h"
#include "engine/storage/Preferences.h"

namespace game {
namespace {

constexpr const char* Key = "PlaySessions";
int s_count = 0;  // 0: not counted in this run
const engine::ResetHook s_reset{[] { s_count = 0; }};

}  // namespace

std::int64_t PlaySessions::Count() {
    if (s_count == 0) {
        s_count = engine::Preferences::GetInt(Key) + 1;
        engine::Preferences::SetInt(Key, s_count);
    }
    return s_count;
}

}  // namespace game
