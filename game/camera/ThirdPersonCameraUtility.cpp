#include "game/camera/ThirdPersonCameraUtility.h"

#include "engine/base/Math.h"
#include "game/camera/ThirdPersonCameraConfig.h"

namespace game {
namespace {

CameraOrbits RingsOf(const IThirdPersonCameraConfig& config) {
    return {config.TopOrbit(), config.MiddleOrbit(), config.BottomOrbit()};
}
void Store(IThirdPersonCameraConfig& config, const CameraOrbits& orbits) {
    config.SetTopOrbit(orbits[0]);
    config.SetMiddleOrbit(orbits[1]);
    config.SetBottomOrbit(orbits[2]);
}

}  // namespace

void ThirdPersonCameraUtility::MoveTowards(CameraOrbit& orbit, const CameraOrbit& target, float speed) {
    orbit.Height = engine::MoveTowards(orbit.Height, target.Height, speed);
    orbit.Radius = engine::MoveTowards(orbit.Radius, target.Radius, speed);
}
void ThirdPersonCameraUtility::MoveTowards(IThirdPersonCameraConfig& current, const IThirdPersonCameraConfig& target,
                                           float speed) {
    CameraOrbits orbits = *current.Orbits();
    const CameraOrbits wanted = RingsOf(target);
    for (std::size_t i = 0; i < orbits.size(); ++i) MoveTowards(orbits[i], wanted[i], speed);
    Store(current, orbits);
}

void ThirdPersonCameraUtility::Lerp(const CameraOrbit& orbit, const CameraOrbit& target, float t, CameraOrbit& result) {
    result = {engine::Lerp(orbit.Height, target.Height, t), engine::Lerp(orbit.Radius, target.Radius, t)};
}
void ThirdPersonCameraUtility::Lerp(IThirdPersonCameraConfig& current, const IThirdPersonCameraConfig& start,
                                    const IThirdPersonCameraConfig& target, float t) {
    CameraOrbits orbits{};
    const CameraOrbits from = RingsOf(start), to = RingsOf(target);
    for (std::size_t i = 0; i < orbits.size(); ++i) Lerp(from[i], to[i], t, orbits[i]);
    Store(current, orbits);
}

}  // namespace game
