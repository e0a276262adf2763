/*
 * Turns a clip's pose into bone rotations for a body in the world, so that planted feet keep their
 * place and the legs bend to meet them. In Solve, FollowGround first updates how the hips lag,
 * then PlaceAnkle asks HoldFoot how far each foot is off its place in the clip. LowerToReach
 * brings the hips down next, and SolveLeg comes last, as it needs the final hips and ankles. Feet,
 * lags and sinking are kept between calls; Reset, Carry, EaseTurn and Land only change that state
 * for the next Solve to show.
 */
#include "engine/animation/BodySolver.h"

#include <algorithm>
#include <cmath>
#include <glm/ext/quaternion_common.hpp>
#include <glm/geometric.hpp>

#include "engine/animation/Limb.h"
#include "engine/base/Geometry.h"
#include "engine/base/Math.h"

namespace engine {

namespace {

constexpr float ContactHeight = 0.012f;     // m: below this a clip's foot is on the ground
constexpr float StepDistance = 0.20f;       // m; a planted foot takes a step when it is this far off,
constexpr float StepAngle = 35 * Pi / 180;  // or turned by this much
// While the body has been still for between 0.5 and 1.2 s, less is enough.
constexpr float SettlesFrom = 0.5f, SettlesTo = 1.2f;
constexpr float SettledDistance = 0.08f, SettledAngle = 12 * Pi / 180;
constexpr float StepSeconds = 0.22f, StepHeight = 0.07f;
constexpr float FarthestOff = 0.45f;                      // m: a leg can't reach further
constexpr float PutElsewhere = 1;                         // m: nobody walks that far in a frame, so it was a teleport
constexpr float LiftedFade = 0.07f;                       // s, for a lifted foot to return to the clip
constexpr float KerbFade = 0.08f, HighestKerb = 0.4f;     // s; m
constexpr float DeepestReach = 0.25f;                     // m
constexpr float DeepestStep = 0.3f, HighestStep = 0.35f;  // m, of a foot below or above the body
constexpr float TurnFade = 0.045f;                        // s, for the bones to follow a sudden turn
constexpr float FastestLean = 100;                        // degrees/s
constexpr float Sunk = 0.02f;                             // m
constexpr float ToesAhead = 0.08f;                        // m, from a foot's middle

// The share of an offset that remains after this time: 1 at 0 s, about 0.37 after `fade` seconds.
// Two short frames leave as much as one long one, so fades don't depend on the frame rate.
float Left(float seconds, float fade) { return std::exp(-seconds / fade); }
// The heading of the turned forward axis: the arguments are its x and z, so turning z towards x is
// positive.
float YawOf(const Quaternion& turn) {
    return std::atan2(2 * (turn.x * turn.z + turn.w * turn.y), 1 - 2 * (turn.x * turn.x + turn.y * turn.y));
}
Quaternion AboutUp(float angle) { return Quaternion(std::cos(angle / 2), 0, std::sin(angle / 2), 0); }
Quaternion AboutForward(float angle) { return Quaternion(std::cos(angle / 2), 0, 0, std::sin(angle / 2)); }

// The turn that brings the axes there; they must be of length 1 and perpendicular.
Quaternion FromAxes(Vector3 x, Vector3 y, Vector3 z) {
    // The branches divide by four times the largest of the quaternion's parts, or one large
    // enough, so that s doesn't come near 0 for half turns.
    float trace = x.x + y.y + z.z;
    if (trace > 0) {
        float s = std::sqrt(trace + 1) * 2;
        return Quaternion(s / 4, (y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s);
    }
    if (x.x > y.y && x.x > z.z) {
        float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
        return Quaternion((y.z - z.y) / s, s / 4, (y.x + x.y) / s, (z.x + x.z) / s);
    }
    if (y.y > z.z) {
        float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
        return Quaternion((z.x - x.z) / s, (y.x + x.y) / s, s / 4, (z.y + y.z) / s);
    }
    float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
    return Quaternion((x.y - y.x) / s, (z.x + x.z) / s, (z.y + y.z) / s, s / 4);
}

// A bone hanging along `down` that bends about `hinge`.
Quaternion Hanging(Vector3 down, Vector3 hinge) {
    Vector3 y = -down;
    // The hinge is made perpendicular to the bone, as FromAxes needs. If the two are almost
    // parallel nothing is left to give a direction, so the shortest turn from straight down is
    // used.
    Vector3 x = hinge - y * glm::dot(hinge, y);
    float length = glm::length(x);
    if (length < 1e-3f) return FromToRotation({0, -1, 0}, down);
    x /= length;
    return FromAxes(x, y, glm::cross(x, y));
}

}  // namespace

void BodySolver::Reset() { *this = {}; }

// _lastAt moves too; otherwise FollowGround would take the ride for walking, and a rising platform
// for a kerb.
void BodySolver::Carry(Vector3 way) {
    for (Foot& foot : _feet) foot.Held += way;
    _lastAt += way;
}

// The bones stay where they were, so the lag is opposite to the turn: after +90 degrees they start
// at -90. The remainder keeps it within half a turn, so they catch up the shorter way.
void BodySolver::EaseTurn(float angle) { _turnBehind = std::remainder(_turnBehind - angle, 2 * Pi); }

// Sets the speed at which the hips start down; the spring in FollowGround brings them back. A fall
// of 0.4 s gives -3.2 m/s.
void BodySolver::Land(float fallSeconds) { _sinkSpeed = -1.2f - 5 * fallSeconds; }

// Leaves in foot.Off and foot.YawOff how far the foot is from its place in the clip, which
// PlaceAnkle then adds. A foot is lifted, stepping or held; `lift` is written only during a step,
// so the caller must set it to 0 first.
void BodySolver::HoldFoot(int side, Vector3 clipAt, float clipHeight, float yaw, const Place& place, float seconds,
                          float& lift) {
    Foot& foot = _feet[side];
    // Looked up while a foot is moving, and when the body has sunk; a planted foot stays where it found the ground.
    auto ground = [&](Vector3 off) {
        if (place.GroundAt == nullptr) return 0.0f;
        const Vector3 toes{std::sin(yaw) * ToesAhead, 0, std::cos(yaw) * ToesAhead};
        return std::clamp(place.GroundAt(clipAt + Vector3{off.x, 0, off.z} + toes) - clipAt.y, -DeepestStep,
                          HighestStep);
    };
    // A lifted foot gives up its offset gradually. Its height fades to that of the ground below
    // instead of to 0, so on a stair it comes down at the right level; in the air it goes to 0.
    if (!place.IsOnGround || clipHeight >= ContactHeight) {
        foot.IsPlanted = false;
        foot.Step = -1;
        float left = Left(seconds, LiftedFade);
        const float height = place.IsOnGround ? ground(foot.Off) : 0;
        foot.Off *= left;
        foot.Off.y += height * (1 - left);
        foot.YawOff *= left;
        return;
    }
    if (!foot.IsPlanted) {
        foot.IsPlanted = true;
        // Planted with whatever offset is left from the last hold, so that it doesn't jump when it
        // touches down.
        foot.Held = clipAt + foot.Off;
        foot.Held.y = clipAt.y + ground(foot.Off);
        foot.FoundFrom = clipAt.y;
        foot.HeldYaw = yaw + foot.YawOff;
    }
    // Only sinking leads to a new look: found with the body at 1.00 m, the ground is looked up
    // again below 0.98 m. When the body rises, the foot stays on the lower stair.
    if (clipAt.y < foot.FoundFrom - Sunk) {
        foot.Held.y = clipAt.y + ground(foot.Held - clipAt);
        foot.FoundFrom = clipAt.y;
    }
    if (foot.Step >= 0) {
        foot.Step += seconds / StepSeconds;
        if (foot.Step < 1) {
            // The offset shrinks from what it was when the step began, while the lift follows half
            // a sine: 0 at both ends and 0.07 m halfway, at 0.11 s.
            float left = 1 - SmoothStep(0, 1, foot.Step);
            foot.Off = foot.StepFrom * left;
            foot.Off.y += ground(foot.Off) * (1 - left);
            foot.YawOff = foot.StepYawFrom * left;
            lift = StepHeight * std::sin(Pi * foot.Step);
            return;
        }
        // The step is done, so the foot is held anew right at its place in the clip, where the
        // code below finds no offset.
        foot.Step = -1;
        foot.Held = clipAt + Vector3{0, ground(Vector3{0}), 0};
        foot.HeldYaw = yaw;
    }
    Vector3 off = foot.Held - clipAt;
    if (glm::length(off) > PutElsewhere) {
        off = {0, ground(Vector3{0}), 0};
        foot.Held = clipAt + off;
        foot.HeldYaw = yaw;
        foot.Off = off;
    }
    // Only the height is eased. The level part is taken exactly, as any delay there would show as
    // sliding.
    float height = off.y + (foot.Off.y - off.y) * Left(seconds, 0.03f);
    // Without height from here on, so that standing on a slope or stair doesn't count as being off
    // and cause steps.
    off.y = 0;
    float distance = glm::length(off);
    // Limits what is shown, but `distance` keeps its full value: a foot 0.6 m off is drawn at 0.45
    // m and still calls for a step.
    if (distance > FarthestOff) off *= FarthestOff / distance;
    foot.Off = {off.x, height, off.z};
    foot.YawOff = std::remainder(foot.HeldYaw - yaw, 2 * Pi);
    const bool settles = _stoodFor > SettlesFrom && _stoodFor < SettlesTo;
    const bool isOff = distance > (settles ? SettledDistance : StepDistance) ||
                       std::abs(foot.YawOff) > (settles ? SettledAngle : StepAngle);
    // One foot at a time: while the other is stepping this one stays held, and its turn comes in a
    // later call. If both are off at once, side 0 goes first, as Solve handles it first.
    if (isOff && _feet[1 - side].Step < 0) {
        foot.Step = 0;
        foot.StepFrom = foot.Off;
        foot.StepYawFrom = foot.YawOff;
    }
}

// `hips`, `foot` and the turns of thigh and shin found here are all relative to the animator's
// object. Bones want theirs relative to the parent, so each is multiplied by the inverse of the
// one above it.
void BodySolver::SolveLeg(const Skeleton& skeleton, int side, Vector3 hipsAt, const Quaternion& hips, Vector3 ankle,
                          const Quaternion& foot, BonePose& bones) const {
    // Adding the side works only while each right bone directly follows its left one in HumanBone.
    auto offset = [&](HumanBone bone) { return skeleton.Offsets[static_cast<int>(bone) + side]; };
    Vector3 root = hipsAt + hips * offset(HumanBone::LeftUpperLeg);
    Vector3 hinge = hips * Vector3(1, 0, 0);
    float upperLength = -offset(HumanBone::LeftLowerLeg).y, lowerLength = -offset(HumanBone::LeftFoot).y;
    Vector3 knee = PlaceJoint(root, ankle, upperLength, lowerLength, glm::cross(ankle - root, hinge));
    Quaternion upper = Hanging((knee - root) / upperLength, hinge);
    // The ankle may be out of reach.
    Quaternion lower = Hanging(glm::normalize(ankle - knee), hinge);
    bones.Turns[static_cast<int>(HumanBone::LeftUpperLeg) + side] = glm::conjugate(hips) * upper;
    bones.Turns[static_cast<int>(HumanBone::LeftLowerLeg) + side] = glm::conjugate(upper) * lower;
    bones.Turns[static_cast<int>(HumanBone::LeftFoot) + side] = glm::conjugate(lower) * foot;
}

void BodySolver::Solve(const Skeleton& skeleton, Pose pose, const Place& place, float lean, float seconds,
                       BonePose& bones) {
    for (Quaternion& turn : pose.Turns) {  // blending leaves them not quite of length 1
        // One step towards length 1 without a square root, good only for lengths near 1: a square
        // of 0.98 gives a factor of 1.01, and so a length of about 0.9999.
        float square = turn.w * turn.w + turn.x * turn.x + turn.y * turn.y + turn.z * turn.z;
        turn = turn * (1.5f - 0.5f * square);
    }
    // Must come before the feet, as HoldFoot chooses its step limits by _stoodFor.
    FollowGround(place, seconds);
    _turnBehind *= Left(seconds, TurnFade);
    _lean += std::clamp(lean - _lean, -FastestLean * seconds, FastestLean * seconds);

    std::array<Vector3, 2> ankles;
    for (int side = 0; side < 2; ++side) ankles[side] = PlaceAnkle(skeleton, side, pose, place, seconds);

    // The hips turn and lean about the object's origin, not their own middle, so their place moves
    // as well. The ankles are left out and stay on the ground. Forward is z and left is -x, so a
    // lean to the right is a negative angle.
    const Quaternion tilt = AboutUp(_turnBehind) * AboutForward(-_lean * Pi / 180);
    const Quaternion hips = tilt * pose.Turns[Pose::Hips];
    Vector3 hipsAt = tilt * (skeleton.Offsets[static_cast<int>(HumanBone::Hips)] + pose.HipsAt);
    // The limit keeps a long fall from pushing the hips down more than 0.5 m.
    hipsAt.y += _behind + std::max(_sink, -0.5f);
    LowerToReach(skeleton, ankles, hips, seconds, hipsAt);

    bones.HipsAt = hipsAt;
    bones.Turns[static_cast<int>(HumanBone::Hips)] = hips;
    // These joints are relative to their parents in the pose too and can be copied; only hips,
    // legs and feet are solved.
    constexpr std::pair<HumanBone, Pose::Joint> Same[] = {{HumanBone::Spine, Pose::Spine},
                                                          {HumanBone::Chest, Pose::Chest},
                                                          {HumanBone::UpperChest, Pose::UpperChest},
                                                          {HumanBone::Neck, Pose::Neck},
                                                          {HumanBone::Head, Pose::Head},
                                                          {HumanBone::LeftUpperArm, Pose::LeftUpperArm},
                                                          {HumanBone::RightUpperArm, Pose::RightUpperArm},
                                                          {HumanBone::LeftLowerArm, Pose::LeftLowerArm},
                                                          {HumanBone::RightLowerArm, Pose::RightLowerArm},
                                                          {HumanBone::LeftHand, Pose::LeftHand},
                                                          {HumanBone::RightHand, Pose::RightHand}};
    for (auto [bone, joint] : Same) bones.Turns[static_cast<int>(bone)] = pose.Turns[joint];
    for (int side = 0; side < 2; ++side) {
        SolveLeg(skeleton, side, hipsAt, hips, ankles[side], pose.Turns[Pose::LeftFoot + side], bones);
    }
}

void BodySolver::FollowGround(const Place& place, float seconds) {
    // The first call after construction or Reset has no earlier place, so it counts as no
    // movement.
    if (_isFresh) _lastAt = place.At;
    _isFresh = false;
    constexpr float Still = 0.05f;  // m/s
    const Vector3 moved = place.At - _lastAt;
    _stoodFor = Length(OnGround(moved)) > Still * seconds ? 0 : _stoodFor + seconds;
    if (place.IsOnGround) {
        // Takes back the change of height at once and lets it fade: on a kerb of 0.2 m the hips
        // begin 0.2 m behind. In the air nothing is added, so jumps aren't smoothed.
        _behind = std::clamp(_behind - moved.y / place.Scale, -HighestKerb, HighestKerb);
    }
    _behind *= Left(seconds, KerbFade);
    _lastAt = place.At;
    // A damped spring in steps of 0.01 s at most, to stay stable at low frame rates; beyond 0.1 s
    // the rest of a frame is dropped. From -3.2 m/s the first full step gives -2.37 m/s and a sink
    // of 0.024 m.
    for (float rest = std::min(seconds, 0.1f); rest > 0; rest -= 0.01f) {
        float step = std::min(rest, 0.01f);
        _sinkSpeed += (-260 * _sink - 26 * _sinkSpeed) * step;
        _sink += _sinkSpeed * step;
    }
}

Vector3 BodySolver::PlaceAnkle(const Skeleton& skeleton, int side, Pose& pose, const Place& place, float seconds) {
    // The foot's own height is left out, so clipAt is level with the body; HoldFoot compares that
    // height with ContactHeight instead.
    const Vector3 clipAt = place.At + place.Turn * (Vector3(pose.FeetAt[side].x, 0, pose.FeetAt[side].z) * place.Scale);
    float lift = 0;
    HoldFoot(side, clipAt, pose.FeetAt[side].y, YawOf(place.Turn), place, seconds, lift);
    const Foot& held = _feet[side];
    Quaternion& foot = pose.Turns[Pose::LeftFoot + side];
    // Written back into the pose, as Solve later hands this turn to SolveLeg.
    foot = AboutUp(held.YawOff) * foot;
    const Vector3 sole = pose.FeetAt[side] + glm::conjugate(place.Turn) * held.Off / place.Scale + Vector3(0, lift, 0);
    // With the toes down it rolls about the ball, otherwise about the heel.
    const float pivot = (foot * Vector3(0, 0, 1)).y < 0 ? skeleton.BallAhead : -skeleton.HeelBehind;
    const Vector3 right = foot * Vector3(1, 0, 0);
    Vector3 heading(-right.z, 0, right.x);
    heading /= std::max(glm::length(heading), 1e-3f);
    // Goes along the ground from the sole to the pivot, then back from there in the foot's own
    // axes, so the pivot keeps its place while the foot tilts. For a flat foot the two cancel out,
    // and the ankle is straight above the sole.
    return sole + heading * pivot + foot * Vector3(0, skeleton.AnkleHeight, -pivot);
}

void BodySolver::LowerToReach(const Skeleton& skeleton, const std::array<Vector3, 2>& ankles, const Quaternion& hips,
                              float seconds, Vector3& hipsAt) {
    float reach = 0;
    for (int side = 0; side < 2; ++side) {
        if (!_feet[side].IsPlanted) continue;
        Vector3 leg = hipsAt + hips * skeleton.Offsets[static_cast<int>(HumanBone::LeftUpperLeg) + side] - ankles[side];
        float length = skeleton.LegLength(side), level = leg.x * leg.x + leg.z * leg.z;
        // How far the hip joint is above the highest point from which a straight leg meets the
        // ankle. With a leg of 0.9 m and the ankle 0.3 m aside that point is at 0.85 m, so a hip
        // at 0.90 m needs 0.05 m. If the ankle is further aside than the leg is long, lowering
        // can't help.
        if (level < length * length) reach = std::max(reach, leg.y - std::sqrt(length * length - level));
    }
    reach = std::min(reach, DeepestReach);
    // Eased both ways, so the hips also rise smoothly once no planted foot needs them lower.
    _reach = reach + (_reach - reach) * Left(seconds, 0.05f);
    hipsAt.y -= _reach;
}

}  // namespace engine
