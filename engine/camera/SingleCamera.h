#pragma once
#include <optional>

#include "engine/camera/RigAxis.h"
#include "engine/camera/RigCamera.h"

namespace engine {

/// Keeps the target at a place of the picture; a target group wholly in it.
struct FramingBody {
    float Distance = 6;       // m
    Vector2 Screen{0.5f};     // 0..1, from the left and from below
    Vector3 Offset{0};        // from the target, in its own directions
    Vector3 Damping{0.3f};    // s; to the side, up, ahead
    float GroupShare = 0.8f;  // of the picture that a group fills
    DESCRIBED(FramingBody)
};
/// Behind the shoulder of the target, which it looks along.
struct ThirdPersonBody {
    float Distance = 3;            // m
    Vector3 Shoulder{0.5f, 0, 0};  // from the target, turned by its heading alone
    float ArmLength = 0.4f;        // m, above the shoulder; swings with the pitch
    Vector3 Damping{0.05f, 0.1f, 0.1f};
    float Tilt = 0;           // degrees, that much further down than the target looks
    float LongestLag = 0.5f;  // m, so that nobody falls out of the picture
    DESCRIBED(ThirdPersonBody)
};
/// The player turns the camera itself.
struct PointOfView {
    RigAxis Horizontal;
    RigAxis Vertical{0, -70, 70, 300};
    DESCRIBED(PointOfView)
};

/// One camera with a body and an aim; without a body it stands where its transform stands.
class SingleCamera : public RigCamera {
public:
    std::optional<FramingBody> Framing;
    std::optional<ThirdPersonBody> ThirdPerson;
    std::optional<PointOfView> Turned;
    bool LooksAtTarget = false;  // its look-at target, where nobody turns it
    float LookDamping = 0;       // s

protected:
    void Place(RigState& state, float seconds, bool jumps) override;
    void Aim(RigState& state, float seconds, bool jumps) override;

private:
    Vector3 _tracked{0};
    Vector3 _lookedAt{0};

    DESCRIBED(SingleCamera)
};

}  // namespace engine
