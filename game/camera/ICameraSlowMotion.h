#pragma once

namespace game {

struct SlowMotionSettings;

/// Belongs to the main camera and slows the game down for a moment. Starting another one meanwhile does nothing.
class ICameraSlowMotion {
public:
    virtual ~ICameraSlowMotion() = default;
    virtual void StartSlowMotionDelay(float duration) = 0;  // s of real time
    virtual void StartSlowMotion(const SlowMotionSettings& config) = 0;
};

}  // namespace game
