#include <algorithm>
#include <charconv>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/program/Application.h"
#include "engine/storage/Preferences.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/services/IInternalStatsProvider.h"
#include "game/services/statistics/ISessionsDetector.h"

namespace game {
namespace {

constexpr const char* TotalPlayTimeKey = "TotalPlayTime";

class GameSession {
public:
    void Start() {
        _startRealTime = Clock::RealTime();
        _isStarted = true;
    }
    void Stop() {
        if (_isStarted) _stopRealTime = Clock::RealTime();
        _isStarted = false;
    }
    void Reset() { _startRealTime = _stopRealTime = 0; }
    std::int64_t Duration() const {  // ms
        const float end = _isStarted ? Clock::RealTime() : _stopRealTime;
        return static_cast<std::int64_t>(std::max(0.0f, end - _startRealTime) * 1000);
    }

private:
    float _startRealTime = 0, _stopRealTime = 0;  // s since the program's start
    bool _isStarted = false;
};

/// Real time that the player has spent in the game, saved each time he leaves it.
class GameSessionsManager final
    : public Implements<ISessionsDetector, ISessionsInfoProvider, IInitializable, IDisposable> {
public:
    Event<>& OnSessionStarted() override { return _onSessionStarted; }
    Event<>& OnSessionFinished() override { return _onSessionFinished; }
    std::int64_t TotalGameTime() const override { return _storedPlayTime + _currentSession.Duration(); }
    std::int64_t CurrentSessionLasted() const override { return _currentSession.Duration(); }

    void Initialize() override {
        _focusChanges = Application::OnFocusChanged().Subscribe({this, &GameSessionsManager::OnFocusChanged});
        _storedPlayTime = StoredPlayTime();
        if (Application::HasFocus()) OnFocusChanged(true);
    }
    void Dispose() override {
        _focusChanges.End();
        StopAndSaveSession();
    }

private:
    void OnFocusChanged(bool hasFocus) {
        if (!hasFocus) return StopAndSaveSession();
        _currentSession.Start();
        _onSessionStarted();
    }
    void StopAndSaveSession() {
        _currentSession.Stop();
        const std::int64_t duration = _currentSession.Duration();
        _currentSession.Reset();
        if (duration == 0) return;
        _storedPlayTime = duration + StoredPlayTime();
        Preferences::SetEncodedText(TotalPlayTimeKey, std::to_string(_storedPlayTime));
        _onSessionFinished();
    }
    static std::int64_t StoredPlayTime() {
        const std::string text = Preferences::GetEncodedText(TotalPlayTimeKey).value_or("0");
        std::int64_t time = 0;
        std::from_chars(text.data(), text.data() + text.size(), time);  // a damaged number counts as 0
        return time;
    }

    std::int64_t _storedPlayTime = 0;  // ms
    GameSession _currentSession;
    Event<> _onSessionStarted, _onSessionFinished;
    Subscription _focusChanges;
};

/// Play time since the login, in whole steps; it pauses with the game.
class InGameTimeObserver final : public Implements<IInitializable, IDisposable> {
public:
    InGameTimeObserver(IInternalStatsProvider* internalStatsProvider, SignalBus* signalBus)
        : _internalStatsProvider(internalStatsProvider), _signalBus(signalBus) {}
    void Initialize() override {
        _login = _signalBus->Listen<LoginCompleteSignal>({this, &InGameTimeObserver::OnLoginComplete});
    }
    void Dispose() override { _cancellation.Cancel(); }

private:
    void OnLoginComplete(const LoginCompleteSignal&) {
        _cancellation.Cancel();
        _cancellation = {};
        TrackPlaytime(_cancellation.Token()).Forget();
    }
    Task<> TrackPlaytime(CancellationToken token) {
        constexpr float SaveFrequency = 10;  // s
        float totalPlaytime = _internalStatsProvider->InGameDuration();
        while (true) {
            co_await Seconds{SaveFrequency, token};
            totalPlaytime += SaveFrequency;
            _internalStatsProvider->SetInGameDuration(totalPlaytime);
        }
    }

    IInternalStatsProvider* _internalStatsProvider;
    SignalBus* _signalBus;
    CancellationSource _cancellation;
    Subscription _login;
};

}  // namespace

BINDING(GameSessionsManager) { builder.BindInterfacesTo<GameSessionsManager>(); }
BINDING(InGameTimeObserver) { builder.BindInterfacesTo<InGameTimeObserver>(); }

}  // namespace game
