#pragma once
#include <string>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

/// What differs between devices, as far as it concerns whoever drives.
struct InputHelper {
    static constexpr bool InputSupportSplitScreen = false;
    static bool EscapeWasPresed();                                    // in this frame
    static std::vector<std::string> GetGamepadNames() { return {}; }  // all gamepads are one
    static void EnableAccelerometer() {}                              // it is always on
    static void DisableAccelerometer() {}
    static Vector3 GetAccelerometerData();  // in g; 0 where there is none
    /// Of the finger that is nearest to there, in pixels; 0: none touches. Elsewhere of the mouse.
    static Vector2 GetNearestTouchPosition(Vector2 point);
};

struct SoundHelper {
    static constexpr bool SoundSupportSplitScreen = false;
    static void ChangeSoundTimeScale(float /*scale*/) {}  // sounds keep their pitch
    static void TryAddAudiolistiner(SceneObject& object);
};

}  // namespace game
