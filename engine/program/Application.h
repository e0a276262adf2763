#pragma once
#include <optional>
#include <string>

#include "engine/base/Event.h"

namespace engine {

/// The running program, and its requests to the system.
struct Application {
    static const std::string& Version();  // "0.24.0"
    static const std::string& Commit();
    static const std::string& BuildNumber();  // grows with each commit
    static void SetVersion(std::string version, std::string commit, std::string buildNumber = "0");
    static bool IsDevelopmentBuild();
    static bool IsPhone();  // or a tablet
    static void SetPhone(bool isPhone);
    /// Whether somebody is watching for whom everything is new: false for tests, and for scripts that don't ask for it.
    static bool HasAudience();
    static void SetAudience(bool isThere);

    static void Quit();  // after this frame; unsaved changes are saved
    static bool IsQuitting();
    static bool HasFocus();
    /// From now on, time stands still while the player is in another window.
    static void PauseWhenAway();
    static bool IsPaused();
    static Event<bool>& OnFocusChanged();
    static Event<>& OnLowMemory();

    /// 1/s; the screen's own rate is never exceeded.
    static int TargetFrameRate();
    static void SetTargetFrameRate(int rate);

    static std::string Language();  // "en"
    static std::string Country();   // "US"; empty: unknown
    static bool HasNetwork();
    /// Overrides HasNetwork; nothing: reports the truth again.
    static void SetNetwork(std::optional<bool> isThere);
    static void OpenLink(const std::string& address);  // in the system's browser; a run without a window only logs it
};

}  // namespace engine
