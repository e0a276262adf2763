#pragma once
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/performance/IPerformanceTrackingMonitor.h"

namespace game {

class IPlayerProvider;

/// Counts frames, both in total and by what the player was doing.
class PerformanceTracker final : public IPerformanceTracker {
public:
    void TrackFrameFPS(int currentFPS) override;
    void TrackFrameFreePlayFPS(int currentFPS) override { Count(_freePlay, currentFPS); }
    void TrackFrameCinematicFPS(int currentFPS) override { Count(_cinematic, currentFPS); }
    void TrackFrameInBattleFPS(int currentFPS) override { Count(_inBattle, currentFPS); }
    void Start(int targetFPS, int targetFPS2) override;
    PerformanceTrackingData GetPerformanceTrackingData() const override;
    PerformanceTrackingData Stop() override;

private:
    struct Frames {
        int Amount = 0, TotalFps = 0, Slow = 0;
        int Average() const { return Amount == 0 ? 0 : TotalFps / Amount; }
        float SlowRatio() const { return Amount == 0 ? 0 : static_cast<float>(Slow) / static_cast<float>(Amount); }
    };
    void Count(Frames& frames, int fps) const;

    bool _isTrackingStarted = false;
    Frames _all, _inBattle, _freePlay, _cinematic;
    int _slowFrames2 = 0;
    int _targetFPS = 0, _targetFPS2 = 0;
    int _minFps = 0, _maxFps = 0;
};

class PerformanceTrackingMonitor final : public Implements<IPerformanceTrackingMonitor, ITickable> {
public:
    static constexpr const char* CampaignTracker = "CampaignMissionTracker";
    static constexpr const char* EncounterTracker = "EncounterMissionTracker";
    static constexpr const char* GameTracker = "GameTracker";
    static constexpr const char* DynamicTracker = "DynamicTracker";

    explicit PerformanceTrackingMonitor(IPlayerProvider* playerProvider);
    ReactiveProperty<bool>& IsPerformanceTrackingDataDisplayed() override { return _isDisplayed; }
    void StartTracking(const std::string& key, int targetFPS, int targetFPS2) override;
    PerformanceTrackingData GetTracking(const std::string& key) override;
    PerformanceTrackingData StopTracking(const std::string& key) override;
    void Tick() override;

private:
    IPlayerProvider* _playerProvider;
    OrderedMap<std::string, PerformanceTracker> _trackers;  // missing keys are added on access
    ReactiveProperty<bool> _isDisplayed{false};
};

}  // namespace game
