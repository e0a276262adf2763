#pragma once
#include <exception>

namespace game {

/// The game can't start. Shows the player a message instead of an endless loading screen; the log has the reason.
struct StartFailure {
    static void Show(const std::exception_ptr& error);
    static bool HasHappened();
};

}  // namespace game
