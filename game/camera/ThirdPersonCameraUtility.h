#pragma once
#include "engine/camera/FreeLookCamera.h"

namespace game {
using namespace engine;

class IThirdPersonCameraConfig;

/// Moves the rings of one configuration towards those of another.
struct ThirdPersonCameraUtility {
    /// Changes each height and radius by at most `speed`.
    static void MoveTowards(IThirdPersonCameraConfig& current, const IThirdPersonCameraConfig& target, float speed);
    static void MoveTowards(CameraOrbit& orbit, const CameraOrbit& target, float speed);
    static void Lerp(IThirdPersonCameraConfig& current, const IThirdPersonCameraConfig& start,
                     const IThirdPersonCameraConfig& target, float t);
    static void Lerp(const CameraOrbit& orbit, const CameraOrbit& target, float t, CameraOrbit& result);
    static CameraOrbit Clone(const CameraOrbit& orbit) { return orbit; }
};

}  // namespace game
