#pragma once
#include <cstdint>

namespace game {

/// How often the game was started on this device, including this time.
struct PlaySessions {
    static std::int64_t Count();
    static bool IsFirst() { return Count() == 1; }
};

}  // namespace game
