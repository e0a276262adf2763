#pragma once
#include <array>
#include <memory>

#include "engine/camera/RigAxis.h"
#include "engine/camera/RigCamera.h"

namespace engine {

/// A ring around the target.
struct CameraOrbit {
    float Height = 0, Radius = 1;  // m
    bool operator==(const CameraOrbit&) const = default;
    DESCRIBED(CameraOrbit)
};
using CameraOrbits = std::array<CameraOrbit, 3>;  // top, middle, bottom

/// Moves around its target on three rings, and between them.
class FreeLookCamera : public RigCamera {
public:
    RigAxis Horizontal;               // degrees; 0 looks along the world's z
    RigAxis Vertical{0.5f, 0, 1, 2};  // 0: bottom, 1: top
    std::array<Vector3, 3> Damping{Vector3{0.2f}, Vector3{0.2f},
                                   Vector3{0.2f}};  // s, of each ring; to the side, up, ahead

    const CameraOrbits& Orbits() const { return _shared != nullptr ? *_shared : _orbits; }
    /// Shares these orbits, so later changes to them reach the camera.
    void SetOrbits(std::shared_ptr<const CameraOrbits> orbits) { _shared = std::move(orbits); }
    /// Its orbit between the rings, for a value of the vertical axis.
    CameraOrbit OrbitAt(float vertical) const;

protected:
    void Place(RigState& state, float seconds, bool jumps) override;
    void Aim(RigState& state, float seconds, bool jumps) override;

private:
    CameraOrbits _orbits{CameraOrbit{4.5f, 1.75f}, CameraOrbit{2.5f, 4}, CameraOrbit{0.4f, 2.5f}};
    std::shared_ptr<const CameraOrbits> _shared;
    Vector3 _tracked{0};  // the damped target

    DESCRIBED(FreeLookCamera)
};

}  // namespace engine
