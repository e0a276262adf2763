#pragma once

namespace game {

struct SlowMotionSettings;

/// On the main camera: slows the game down for a moment. One that runs is not disturbed by others.
class ICameraSlowMotion {
public:
    virtual ~ICameraSlowMotion() = default;
    virtual void StartSlowMotionDelay(float duration) = 0;  // s of real time
    virtual void StartSlowMotion(const SlowMotionSettings& config) = 0;
};

}  // namespace game
