#pragma once
#include <exception>

namespace game {

/// The game can't start. The player is told so in place of an endless loading picture; the log has the reason.
struct StartFailure {
    static void Show(const std::exception_ptr& error);
    static bool HasHappened();
};

}  // namespace game
