/*
 * Measures play time and pauses the game when its window loses focus. A focus change adjusts the
 * time scale and is then announced, and the session time uses that announcement to leave out the
 * time in the background. The total over all runs is kept separately, and TimeService offers both
 * figures through one interface.
 */
#include "game/common/time/PlaytimeServices.h"

#include <algorithm>

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/program/Application.h"
#include "engine/storage/Preferences.h"
#include "game/common/Binding.h"
#include "game/common/signals/Signals.h"
#include "game/common/time/ITimeScaleService.h"

namespace game {

BINDING(TimeService) { builder.BindInterfacesTo<TimeService>(); }

// Bound as itself too, because TimeService asks for the concrete class.
BINDING(SessionTimeService) { builder.BindInterfacesAndSelfTo<SessionTimeService>(); }

BINDING(GlobalPlaytimeService) { builder.BindInterfacesAndSelfTo<GlobalPlaytimeService>(); }

BINDING(ApplicationPauseService) { builder.BindInterfacesTo<ApplicationPauseService>(); }

void ApplicationPauseService::Initialize() {
    _focusChanges = Application::OnFocusChanged().Subscribe({this, &ApplicationPauseService::OnFocusChanged});
}
// Losing focus stacks a time scale of 0, and regaining it takes that request off again, so a scale
// set earlier by other code returns.
void ApplicationPauseService::OnFocusChanged(bool hasFocus) {
    if (hasFocus) {
        _timeScaleService->ResetTimeScale();
    } else {
        _timeScaleService->SetTimeScale(0);
    }
    _applicationPausedChanged(!hasFocus);
}

// ---- all runs

constexpr const char* PlaytimeKey = "Playtime";
constexpr float SaveDelay = 60;  // s

GlobalPlaytimeService::GlobalPlaytimeService()
    : _previousSessionGlobalPlaytime(Preferences::GetEncodedInt(PlaytimeKey)) {
    KeepSaving().Forget();
}
double GlobalPlaytimeService::GlobalPlaytime() const { return _previousSessionGlobalPlaytime + Clock::Time(); }
Task<> GlobalPlaytimeService::KeepSaving() {
    for (;;) {
        // Waits in real time, so saving goes on while the game is paused. The first save comes
        // after a full minute.
        co_await RealSeconds(SaveDelay);
        Preferences::SetEncodedInt(PlaytimeKey, static_cast<int>(GlobalPlaytime()));
    }
}

// ---- this run. Pauses only count after login: earlier ones are part of the loading time.

void SessionTimeService::Initialize() {
    _pauses =
        _applicationPauseService->ApplicationPausedChanged().Subscribe({this, &SessionTimeService::OnPausedChanged});
    _login = _signalObservable->Listen<LoginCompleteSignal>({this, &SessionTimeService::OnLoginComplete});
}

void SessionTimeService::OnPausedChanged(bool isPaused) {
    if (isPaused) {
        _pauseStartTime = Clock::RealTime();
    } else if (_pauseStartTime) {
        // Counts just the part after the login. With a login at 20 s, a pause from 15 to 30 s adds
        // 10. Before the login the start is now, so practically nothing is added.
        float start = _loadingScreenTime ? std::max(*_pauseStartTime, *_loadingScreenTime) : Clock::RealTime();
        _pauseDuration += Clock::RealTime() - start;
        _pauseStartTime.reset();
    }
}

void SessionTimeService::OnLoginComplete() {
    // Ends the subscription so that a later login cannot move the start of the session.
    _login.End();
    _loadingScreenTime = Clock::RealTime();
}

int SessionTimeService::UnscaledSessionPlaytime() const {
    if (!_loadingScreenTime) return 0;
    // At 100 s, with a login at 20 s and 10 s of pauses, this gives 70.
    return static_cast<int>(Clock::RealTime() - _pauseDuration - *_loadingScreenTime);
}

}  // namespace game
