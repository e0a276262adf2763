#pragma once
#include <optional>

#include "engine/camera/RigAxis.h"
#include "engine/camera/RigCamera.h"

namespace engine {

/// Keeps the target at a fixed point of the picture, or a whole target group in view.
struct FramingBody {
    float Distance = 6;       // m
    Vector2 Screen{0.5f};     // 0..1, from the left and from below
    Vector3 Offset{0};        // from the target, in its own space
    Vector3 Damping{0.3f};    // s; to the side, up, ahead
    float GroupShare = 0.8f;  // of the picture that a group fills
    DESCRIBED(FramingBody)
};
/// Behind the target's shoulder, looking the same way.
struct ThirdPersonBody {
    float Distance = 3;            // m
    Vector3 Shoulder{0.5f, 0, 0};  // from the target, turned only by its heading
    float ArmLength = 0.4f;        // m, above the shoulder; swings with the pitch
    Vector3 Damping{0.05f, 0.1f, 0.1f};
    float Tilt = 0;           // degrees, how much further down than the target it looks
    float LongestLag = 0.5f;  // m, so that nobody leaves the picture
    DESCRIBED(ThirdPersonBody)
};
/// The player turns the camera directly.
struct PointOfView {
    RigAxis Horizontal;
    RigAxis Vertical{0, -70, 70, 300};
    DESCRIBED(PointOfView)
};

/// One camera with a body and an aim; without a body it stays at its transform.
class SingleCamera : public RigCamera {
public:
    std::optional<FramingBody> Framing;
    std::optional<ThirdPersonBody> ThirdPerson;
    std::optional<PointOfView> Turned;
    bool LooksAtTarget = false;  // at its look-at target, unless the player turns it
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
