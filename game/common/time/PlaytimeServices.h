#pragma once
#include <optional>

#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/signals/ISignalObservable.h"
#include "game/common/time/IApplicationPauseService.h"
#include "game/common/time/ITimeService.h"

namespace game {

class ITimeScaleService;

/// Pauses time while the player is in another window.
class ApplicationPauseService final : public Implements<IApplicationPauseService, IInitializable> {
public:
    explicit ApplicationPauseService(ITimeScaleService* timeScaleService) : _timeScaleService(timeScaleService) {}
    Event<bool>& ApplicationPausedChanged() override { return _applicationPausedChanged; }
    void Initialize() override;

private:
    void OnFocusChanged(bool hasFocus);
    ITimeScaleService* _timeScaleService;
    Event<bool> _applicationPausedChanged;
    Subscription _focusChanges;
};

/// Play time over all runs, saved once a minute.
class GlobalPlaytimeService final : public Implements<> {
public:
    GlobalPlaytimeService();
    double GlobalPlaytime() const;  // s; excludes pauses

private:
    Task<> KeepSaving();
    double _previousSessionGlobalPlaytime;
};

/// Play time of this run since the login, without the time in the background.
class SessionTimeService final : public Implements<IInitializable> {
public:
    SessionTimeService(IApplicationPauseService* applicationPauseService, ISignalObservable* signalObservable)
        : _applicationPauseService(applicationPauseService), _signalObservable(signalObservable) {}
    int UnscaledSessionPlaytime() const;  // s
    void Initialize() override;

private:
    void OnPausedChanged(bool isPaused);
    void OnLoginComplete();

    IApplicationPauseService* _applicationPauseService;
    ISignalObservable* _signalObservable;
    Subscription _pauses, _login;
    float _pauseDuration = 0;                 // s
    std::optional<float> _pauseStartTime;     // s since the program's start
    std::optional<float> _loadingScreenTime;  // s since the program's start; nothing before the login
};

class TimeService final : public Implements<ITimeService> {
public:
    TimeService(SessionTimeService* sessionTimeService, GlobalPlaytimeService* globalPlaytimeService)
        : _sessionTimeService(sessionTimeService), _globalPlaytimeService(globalPlaytimeService) {}
    double GlobalPlaytime() const override { return _globalPlaytimeService->GlobalPlaytime(); }
    int UnscaledSessionPlaytime() const override { return _sessionTimeService->UnscaledSessionPlaytime(); }

private:
    SessionTimeService* _sessionTimeService;
    GlobalPlaytimeService* _globalPlaytimeService;
};

}  // namespace game
