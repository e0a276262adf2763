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
    Delegate<void(T)> Write;  // none: read-only
};

/// A line of the debug panel: a value that can be changed while the game runs, or a button.
struct DebugOption {
    std::string Name;
    std::variant<DebugValue<bool>, DebugValue<int>, DebugValue<float>, DebugValue<std::string>, Delegate<void()>> What;
    Delegate<std::vector<std::string>()> Choices = nullptr;  // for a text; none: free input
};

/// A window over the game for developers, with options in groups. An option whose object is gone shows and does
/// nothing. Play scripts use the same options: "option GROUP NAME VALUE".
struct DebugPanel {
    /// Groups are sorted by their order; an option is added at the end of its group, or replaces the one of the same
    /// name.
    static void Add(std::string_view group, int order, DebugOption option);
    static void Remove(std::string_view group, std::string_view name);

    static void Show();
    static void Hide();
    static bool IsVisible();
    static Event<bool>& OnVisibilityChanged();
    /// The code to type, once per run, before the options are shown. Initially empty: none is needed.
    static void SetEntryCode(std::string code);
    static bool AsksForEntryCode();

    /// Initially off. On: each new error in the log is shown for some seconds, even while the panel is hidden.
    static bool ShowsErrors();
    static void SetShowsErrors(bool isOn);

    /// Whether the panel handles the event, so the game mustn't.
    static bool Takes(const SDL_Event& event);
};

}  // namespace engine
