#pragma once
#include <array>

#include "engine/animation/HumanBone.h"
#include "engine/animation/Pose.h"
#include "engine/animation/Skeleton.h"

namespace engine {

/// The result for the bones: their rotations relative to the parent bone, and the place of the hips below the
/// animator's object.
struct BonePose {
    Vector3 HipsAt{0};
    std::array<Quaternion, HumanBoneCount> Turns{};
};

/// Fits a pose to the ground under the body: planted feet keep their place in the world, and the legs follow.
class BodySolver {
public:
    struct Place {
        Vector3 At{0};
        Quaternion Turn{1, 0, 0, 0};
        float Scale = 1;
        bool IsOnGround = true;
        /// Height of the ground at a foot near the body; none: level with the body.
        float (*GroundAt)(Vector3 foot) = nullptr;
    };
    /// After a teleport: forgets where the feet were.
    void Reset();
    /// The knees absorb a fall of this many seconds.
    void Land(float fallSeconds);
    /// The ground has moved by this much, and planted feet with it.
    void Carry(Vector3 way);
    /// The body has just turned by this angle at once; the bones follow smoothly. rad
    void EaseTurn(float angle);
    /// `lean`: degrees, to the right.
    void Solve(const Skeleton& skeleton, Pose pose, const Place& place, float lean, float seconds, BonePose& bones);

private:
    struct Foot {
        bool IsPlanted = false;
        Vector3 Held{0};      // in the world
        float FoundFrom = 0;  // m, height of the body when the foot found the ground
        float HeldYaw = 0;
        Vector3 Off{0};  // from its place in the clip, in the world
        float YawOff = 0;
        float Step = -1;  // share done of a step back to its place in the clip; below 0: none
        Vector3 StepFrom{0};
        float StepYawFrom = 0;
    };
    /// The hips follow the height of kerbs and stairs smoothly, and sink after a landing.
    void FollowGround(const Place& place, float seconds);
    /// Where the ankle belongs, below the animator's object; also turns the foot of the pose if it is planted.
    Vector3 PlaceAnkle(const Skeleton& skeleton, int side, Pose& pose, const Place& place, float seconds);
    /// Lowers the hips as far as a planted foot needs.
    void LowerToReach(const Skeleton& skeleton, const std::array<Vector3, 2>& ankles, const Quaternion& hips,
                      float seconds, Vector3& hipsAt);
    void HoldFoot(int side, Vector3 clipAt, float clipHeight, float yaw, const Place& place, float seconds,
                  float& lift);
    void SolveLeg(const Skeleton& skeleton, int side, Vector3 hipsAt, const Quaternion& hips, Vector3 ankle,
                  const Quaternion& foot, BonePose& bones) const;

    std::array<Foot, 2> _feet;
    bool _isFresh = true;
    Vector3 _lastAt{0};
    float _turnBehind = 0;            // rad, by which the hips still lag behind a sudden turn
    float _lean = 0;                  // degrees, to the right
    float _stoodFor = 0;              // s, since the body last moved over the ground
    float _behind = 0;                // m, how far the hips still lag behind a kerb's or stair's height
    float _sink = 0, _sinkSpeed = 0;  // m, m/s: of the hips after a landing
    float _reach = 0;                 // m, hips lowered for the lower foot
};

}  // namespace engine
