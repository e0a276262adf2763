#pragma once
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/base/Event.h"

union SDL_Event;

namespace engine {

template <class T> struct DebugValue {
    Delegate<T()> Read;
    Delegate<void(T)> Write;  // none: it is only shown
};

/// One line of the debug panel: a value that can be changed while the game runs, or a button.
struct DebugOption {
    std::string Name;
    std::variant<DebugValue<bool>, DebugValue<int>, DebugValue<float>, DebugValue<std::string>, Delegate<void()>> What;
    Delegate<std::vector<std::string>()> Choices = nullptr;  // of a text; none: it is typed
};

/// A window for developers that lies over the game, with options by group. What belongs to an object that is gone
/// shows nothing and does nothing. Play scripts reach the same options: "option GROUP NAME VALUE".
struct DebugPanel {
    /// Groups stand by their order; an option stands behind those that its group has, or takes the place of its
    /// namesake.
    static void Add(std::string_view group, int order, DebugOption option);
    static void Remove(std::string_view group, std::string_view name);

    static void Show();
    static void Hide();
    static bool IsVisible();
    static Event<bool>& OnVisibilityChanged();
    /// What has to be typed, once in a run, before the options are shown. Empty, as at the start: nothing.
    static void SetEntryCode(std::string code);
    static bool AsksForEntryCode();

    /// Off at first. On: each new error of the log is shown for some seconds, also while the panel is hidden.
    static bool ShowsErrors();
    static void SetShowsErrors(bool isOn);

    /// Whether the event is meant for the panel, and so not for the game.
    static bool Takes(const SDL_Event& event);
};

}  // namespace engine
