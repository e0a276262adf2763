#include "engine/program/Application.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <algorithm>
#include <cstdlib>

#include "engine/base/Log.h"
#include "engine/input/InputControls.h"
#include "engine/loop/FrameLoop.h"
#include "engine/program/Script.h"
#include "engine/program/Window.h"

namespace engine {
namespace {

#ifdef __ANDROID__
constexpr bool BuiltForPhones = true;
#else
constexpr bool BuiltForPhones = false;
#endif

struct State {
    bool IsPhone = BuiltForPhones;
    bool HasAudience = false;
    bool IsQuitting = false;
    bool HasFocus = true;
    bool PausesWhenAway = false;
    int TargetFrameRate = 60;
    std::optional<bool> Network;
} s_state;
std::string s_version = "0.0.0", s_commit = "unknown";
std::string s_buildNumber = "0";

void Hear(const SDL_Event& event) {
    if (event.type == SDL_QUIT) Application::Quit();
    if (event.type == SDL_APP_LOWMEMORY) Application::OnLowMemory()();
    bool isGained = event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED;
    bool isLost = event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_LOST;
    if ((!isGained && !isLost) || s_state.HasFocus == isGained) return;
    s_state.HasFocus = isGained;
    Application::OnFocusChanged()(isGained);
}
const bool s_hears = (Window::OnEvent().Add(&Hear), true);
const ResetHook s_reset{[] {
    s_state = {};
    Application::OnFocusChanged().Clear();
    Application::OnLowMemory().Clear();
}};

/// "de_AT.UTF-8", from the usual variables.
std::string Locale() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        if (value != nullptr && *value != 0) return value;
    }
    return "";
}

Task<> SwitchNetwork(ScriptArguments arguments) {
    Application::SetNetwork(arguments.Text(0) == "on");
    co_return;
}
Task<> BecomePhone(ScriptArguments) {
    Application::SetPhone(true);
    InputControls::SetDevice(InputDevice::Finger);  // like a phone before the first touch
    co_return;
}
Task<> Watch(ScriptArguments) {
    Application::SetAudience(true);
    co_return;
}
/// Sent as if by the window itself, so all its listeners get it.
Task<> Focus(ScriptArguments arguments) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = arguments.Text(0) == "on" ? SDL_WINDOWEVENT_FOCUS_GAINED : SDL_WINDOWEVENT_FOCUS_LOST;
    Window::OnEvent()(event);
    co_return;
}
const ScriptStep s_focus{"focus", "on|off", "the player comes back to the game, or switches to another window", &Focus};
const ScriptStep s_watch{"watch", "", "shows what a player sees only once, such as the opening scene", &Watch};
const ScriptStep s_phone{"phone", "", "the program behaves as it does on a phone from now on", &BecomePhone};
const ScriptStep s_network{"network", "on|off", "switches the network on or off", &SwitchNetwork};

}  // namespace

const std::string& Application::Version() { return s_version; }
const std::string& Application::Commit() { return s_commit; }
const std::string& Application::BuildNumber() { return s_buildNumber; }
void Application::SetVersion(std::string version, std::string commit, std::string buildNumber) {
    s_version = std::move(version);
    s_buildNumber = std::move(buildNumber);
    s_commit = std::move(commit);
}
bool Application::IsDevelopmentBuild() {
#ifdef GAME_RELEASE
    return false;
#else
    return true;
#endif
}
bool Application::IsPhone() { return s_state.IsPhone; }
void Application::SetPhone(bool isPhone) { s_state.IsPhone = isPhone; }
bool Application::HasAudience() { return s_state.HasAudience; }
void Application::SetAudience(bool isThere) { s_state.HasAudience = isThere; }

void Application::Quit() { s_state.IsQuitting = true; }
bool Application::IsQuitting() { return s_state.IsQuitting; }
bool Application::HasFocus() { return s_state.HasFocus; }
void Application::PauseWhenAway() { s_state.PausesWhenAway = true; }
bool Application::IsPaused() { return s_state.PausesWhenAway && !s_state.HasFocus; }
Event<bool>& Application::OnFocusChanged() {
    static auto& event = *new Event<bool>;
    return event;
}
Event<>& Application::OnLowMemory() {
    static auto& event = *new Event<>;
    return event;
}

int Application::TargetFrameRate() { return s_state.TargetFrameRate; }
void Application::SetTargetFrameRate(int rate) { s_state.TargetFrameRate = std::max(rate, 1); }

std::string Application::Language() {
    std::string locale = Locale();
    std::string language = locale.substr(0, locale.find_first_of("_.@"));
    return language.empty() || language == "C" || language == "POSIX" ? "en" : language;
}
std::string Application::Country() {
    std::string locale = Locale();
    auto begin = locale.find('_');
    if (begin == std::string::npos) return "";
    return locale.substr(begin + 1, locale.find_first_of(".@", begin) - begin - 1);
}

bool Application::HasNetwork() {
    if (s_state.Network) return *s_state.Network;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return false;
    bool isThere = false;
    for (ifaddrs* one = all; one != nullptr; one = one->ifa_next) {
        bool isUp = (one->ifa_flags & IFF_RUNNING) != 0 && (one->ifa_flags & IFF_LOOPBACK) == 0;
        int family = one->ifa_addr == nullptr ? AF_UNSPEC : one->ifa_addr->sa_family;
        isThere = isThere || (isUp && (family == AF_INET || family == AF_INET6));
    }
    freeifaddrs(all);
    return isThere;
}
void Application::SetNetwork(std::optional<bool> isThere) { s_state.Network = isThere; }

void Application::OpenLink(const std::string& address) {
    if (!Window::IsOpen() || Window::IsHidden()) {
        Log::Info("Link: " + address);
    } else if (SDL_OpenURL(address.c_str()) != 0) {
        Log::Warning("The link " + address + " can't be opened: " + SDL_GetError());
    }
}

}  // namespace engine
