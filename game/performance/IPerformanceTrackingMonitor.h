#pragma once
#include <string>

#include "engine/base/ReactiveProperty.h"

namespace game {
using namespace engine;

/// Frame rates of one measurement. Slow frames are those below the target, as a share of all frames, 0 to 1.
struct PerformanceTrackingData {
    int AverageFps = 0;
    float SlowFrameRatio = 0;
    float SlowFrameRatio2 = 0;  // below the second target
    float InBattleSfr = 0;
    int InBattleFps = 0;
    float FreePlaySfr = 0;
    int FreePlayFps = 0;
    float CinematicSfr = 0;
    int CinematicFps = 0;
    float InBattlePercent = 0;   // of all frames
    float FreePlayPercent = 0;   // of all frames
    float CinematicPercent = 0;  // of all frames
    float MinFps = 0;
    float MaxFps = 0;

    std::string ToString() const;
};
class IPerformanceTracker {
public:
    virtual ~IPerformanceTracker() = default;
    virtual void TrackFrameFPS(int currentFPS) = 0;
    virtual void TrackFrameFreePlayFPS(int currentFPS) = 0;
    virtual void TrackFrameCinematicFPS(int currentFPS) = 0;
    virtual void TrackFrameInBattleFPS(int currentFPS) = 0;
    virtual void Start(int targetFPS, int targetFPS2) = 0;
    virtual PerformanceTrackingData GetPerformanceTrackingData() const = 0;
    virtual PerformanceTrackingData Stop() = 0;
};
class IPerformanceTrackingMonitor {
public:
    virtual ~IPerformanceTrackingMonitor() = default;
    virtual ReactiveProperty<bool>& IsPerformanceTrackingDataDisplayed() = 0;
    virtual void StartTracking(const std::string& key, int targetFPS, int targetFPS2) = 0;
    virtual PerformanceTrackingData GetTracking(const std::string& key) = 0;  // keeps measuring
    virtual PerformanceTrackingData StopTracking(const std::string& key) = 0;
};

}  // namespace game
