#include "game/performance/PerformanceTracker.h"

#include <algorithm>

#include "engine/loop/Clock.h"
#include "engine/program/Application.h"
#include "game/common/Binding.h"
#include "game/units/IUnit.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {

BINDING(PerformanceTrackingMonitor) { builder.BindInterfacesTo<PerformanceTrackingMonitor>(); }

// ---- one measurement

void PerformanceTracker::Start(int targetFPS, int targetFPS2) {
    *this = PerformanceTracker();
    _targetFPS = targetFPS;
    _targetFPS2 = targetFPS2;
    _minFps = 100;
    _isTrackingStarted = true;
}
void PerformanceTracker::Count(Frames& frames, int fps) const {
    if (!_isTrackingStarted) return;
    ++frames.Amount;
    frames.TotalFps += fps;
    if (fps < _targetFPS) ++frames.Slow;
}
void PerformanceTracker::TrackFrameFPS(int currentFPS) {
    if (!_isTrackingStarted) return;
    Count(_all, currentFPS);
    if (currentFPS < _targetFPS2) ++_slowFrames2;
    _minFps = std::min(_minFps, currentFPS);
    _maxFps = std::max(_maxFps, currentFPS);
}
PerformanceTrackingData PerformanceTracker::Stop() {
    _isTrackingStarted = false;
    return GetPerformanceTrackingData();
}
PerformanceTrackingData PerformanceTracker::GetPerformanceTrackingData() const {
    PerformanceTrackingData data;
    if (_all.Amount == 0) return data;
    const auto all = static_cast<float>(_all.Amount);
    const auto percent = [all](const Frames& frames) { return static_cast<float>(frames.Amount) / all * 100; };
    data.AverageFps = _all.Average();
    data.SlowFrameRatio = _all.SlowRatio();
    data.SlowFrameRatio2 = static_cast<float>(_slowFrames2) / all;
    data.InBattleSfr = _inBattle.SlowRatio();
    data.InBattleFps = _inBattle.Average();
    data.FreePlaySfr = _freePlay.SlowRatio();
    data.FreePlayFps = _freePlay.Average();
    data.CinematicSfr = _cinematic.SlowRatio();
    data.CinematicFps = _cinematic.Average();
    data.InBattlePercent = percent(_inBattle);
    data.FreePlayPercent = percent(_freePlay);
    data.CinematicPercent = percent(_cinematic);
    data.MinFps = static_cast<float>(_minFps);
    data.MaxFps = static_cast<float>(_maxFps);
    return data;
}

// ---- all of them

PerformanceTrackingMonitor::PerformanceTrackingMonitor(IPlayerProvider* playerProvider)
    : _playerProvider(playerProvider) {
    for (const char* key : {CampaignTracker, EncounterTracker, GameTracker, DynamicTracker}) _trackers[key];
}
void PerformanceTrackingMonitor::StartTracking(const std::string& key, int targetFPS, int targetFPS2) {
    _trackers[key].Start(targetFPS, targetFPS2);
}
PerformanceTrackingData PerformanceTrackingMonitor::GetTracking(const std::string& key) {
    return _trackers[key].GetPerformanceTrackingData();
}
PerformanceTrackingData PerformanceTrackingMonitor::StopTracking(const std::string& key) {
    return _trackers[key].Stop();
}

void PerformanceTrackingMonitor::Tick() {
    const float seconds = Clock::RealDelta();
    if (seconds <= 0 || !Application::HasFocus()) return;
    const int fps = static_cast<int>(1 / seconds);
    IUnitState* player = _playerProvider->IsPlayerExist() ? _playerProvider->Player()->State() : nullptr;
    for (auto& [key, tracker] : _trackers.Items()) {
        tracker.TrackFrameFPS(fps);
        if (player != nullptr && player->IsCinematicPlaying()) {
            tracker.TrackFrameCinematicFPS(fps);
        } else if (player != nullptr && player->InBattle().Value()) {
            tracker.TrackFrameInBattleFPS(fps);
        } else {
            tracker.TrackFrameFreePlayFPS(fps);
        }
    }
}

}  // namespace game
