// Lets play scripts start and query pooled effects and timers, and read settings that normally come from a server.
#include <algorithm>
#include <map>
#include <memory>

#include "engine/base/Errors.h"
#include "engine/base/JsonWriter.h"
#include "engine/base/Lifetime.h"
#include "engine/container/Query.h"
#include "engine/loop/FrameLoop.h"
#include "engine/program/Script.h"
#include "game/common/effects/EffectPoolableElement.h"
#include "game/common/effects/EffectsInvoker.h"
#include "game/common/pools/PoolsStorage.h"
#include "game/common/timers/Timer.h"
#include "game/common/timers/TimerManager.h"
#include "game/services/ScreenSettings.h"
#include "game/services/ads/MockAdsProvider.h"
#include "game/services/remote/FirebaseSettings.h"

namespace game {
namespace {

using DefaultUtils::Timer;
using DefaultUtils::TimerManager;

Task<> AskForEffects(ScriptArguments arguments) {
    // One effect if no count is given. The cast cuts off fractions, so 2.9 asks for 2, and zero or
    // less asks for none.
    for (int i = 0; i < static_cast<int>(arguments.Number(1, 1)); ++i) {
        // Coordinates left out are 0. The effects of one call share the same place.
        Vector3 place{arguments.Number(2, 0), arguments.Number(3, 0), arguments.Number(4, 0)};
        EffectsInvoker::Request(EffectRequest(place, arguments.Text(0)));
    }
    co_return;
}

std::string CountEffects(IObjectResolver&, std::string_view tag) {
    PoolsStorage* pools = PoolsStorage::Instance();
    if (pools == nullptr) throw InvalidOperationError("There are no pools");
    return std::to_string(pools->GetActiveElements<EffectPoolableElement>(std::string(tag)).size());
}

// The callback holds the address of this object, so a YardTimer must not be copied or moved once
// it is built. The map below constructs it in place and does not move it when others are added.
struct YardTimer {
    explicit YardTimer(const std::string& name) : Countdown(name, 0, false, false) {
        Countdown.TimerTriggerAction().Add({&Countdown, [this] { ++Fired; }});
    }
    Timer Countdown;
    int Fired = 0;
};
struct YardTimers {
    std::unique_ptr<TimerManager> Manager;  // used if the game has none
    // The transparent comparison lets DescribeTimer search with a string_view, without making a
    // string.
    std::map<std::string, YardTimer, std::less<>> All;
};
YardTimers& TheTimers() {
    // Made at the first use and not destroyed when the program ends; the reset hook empties it
    // instead.
    static auto& timers = *new YardTimers;
    return timers;
}
// The timers go first, so that none of them outlives a manager made here.
const ResetHook s_reset{[] {
    TheTimers().All.clear();
    TheTimers().Manager.reset();
}};

Task<> StartTimer(ScriptArguments arguments) {
    YardTimers& timers = TheTimers();
    // Done before the timer is made and started, so that a manager exists by then.
    if (TimerManager::Instance() == nullptr) timers.Manager = std::make_unique<TimerManager>();
    // The first argument is the key, the second goes to the constructor. A name already in use
    // keeps its timer and its count: if it has fired once, the next run raises Fired from 1 to 2.
    Timer& timer = timers.All.try_emplace(arguments.Text(0), arguments.Text(0)).first->second.Countdown;
    if (arguments.Count() > 1) {
        timer.Start(TimeSpan::FromSeconds(arguments.Number(1)));
    } else {
        timer.Start();
    }
    co_return;
}

struct TimerAnswer {
    DESCRIBED(TimerAnswer)
    int seconds = 0;  // left
    int fired = 0;
};
DESCRIBE(TimerAnswer, seconds, fired)

TimerAnswer DescribeTimer(IObjectResolver&, std::string_view name) {
    auto found = TheTimers().All.find(name);
    // Asking does not create a timer: a name that was not started before, or was cleared by the
    // reset, ends here.
    if (found == TheTimers().All.end()) throw InvalidOperationError("There is no timer " + std::string(name));
    return {found->second.Countdown.Seconds(), found->second.Fired};
}

/// The callbacks run when an ad for a reward ends with this result, without a real ads provider.
std::string ShowAd(IObjectResolver&, std::string_view result) {
    struct Listener : Lifetime {
        // Joins the words with blanks in the order they arrive: "shown", then "closed", gives
        // "shown closed".
        void Hear(const std::string& word) { Heard += Heard.empty() ? word : " " + word; }
        std::string Heard;
    } listener;
    const auto known = TypeOf<ShowAdResult>().Values();
    // Matches the text against the names of the enum's own values, so a result added to
    // ShowAdResult is accepted without a change here.
    const auto told = std::ranges::find(known, result, &EnumValue::Name);
    if (told == known.end()) throw KeyNotFoundError("No ad ends with " + std::string(result));
    MockAdsProvider ads(static_cast<ShowAdResult>(told->Value));
    // The callbacks refer to the listener on this stack frame, and its text is read right after
    // this call. What counts is what the provider reports before ShowRewarded returns. A failure
    // adds its reason in place of a fixed word.
    ads.ShowRewarded({&listener, [&](const std::string&) { listener.Hear("shown"); }},
                     {&listener, [&](const std::string&) { listener.Hear("earned"); }},
                     {&listener, [&] { listener.Hear("closed"); }},
                     {&listener, [&](const std::string&, const std::string& why) { listener.Hear(why); }}, "Yard");
    return JsonText(listener.Heard);
}

/// Takes "revive" or "level", and the seconds that a server would send, if any.
std::string DescribeSettings(IObjectResolver&, std::string_view text) {
    const std::size_t blank = text.find(' ');
    // "revive 5" gives "5". The test for npos is needed because npos + 1 wraps to 0, and substr
    // would then return the whole text as seconds.
    const std::string seconds(blank == std::string_view::npos ? "" : text.substr(blank + 1));
    // Each call gets a fresh settings object, so a value tried in one query does not leak into the
    // next.
    const auto answer = [&seconds](auto settings, const std::string& field) {
        // For "revive 5" this parses {"showScreenDelay": 5}. The text goes in without quotes, so
        // it has to be a valid JSON value. Without seconds nothing is parsed, and the defaults in
        // the code are the answer.
        if (!seconds.empty()) FirebaseSettings::ParseData(settings, "{\"" + field + "\": " + seconds + "}");
        return settings.GetSettings();
    };
    // Any text that does not start with "revive" is answered with the settings for a new level.
    return text.starts_with("revive") ? answer(ReviveSettings{}, "showScreenDelay")
                                      : answer(LevelCompleteScreenSettings{}, "showNexLevelDelay");
}

const Query s_ad{"yardAd", "how the game reacts to an ad that ends with this result: Success, NotReady …", &ShowAd};
const Query s_settings{"yardSettings", "how long the window after a death (revive) or a new level (level) waits",
                       &DescribeSettings};
const ScriptStep s_effect{"yardEffect", "TAG [COUNT [X Y Z]]", "shows this many effects", &AskForEffects};
const Query s_effects{"yardEffects", "how many effects of that tag are shown", &CountEffects};
const ScriptStep s_timer{"yardTimer", "NAME [SECONDS]", "starts a timer of that name", &StartTimer};
// Shares its name with the step above: the step starts a timer, the query reads it.
const Query s_timers{"yardTimer", "a timer of the yard", &DescribeTimer};

}  // namespace
}  // namespace game
