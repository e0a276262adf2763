#pragma once
#include <array>

#include "engine/animation/HumanBone.h"
#include "engine/animation/Pose.h"
#include "engine/animation/Skeleton.h"

namespace engine {

/// What is written to the bones: turns against the parent bone, and the place of the hips below the animator's object.
struct BonePose {
    Vector3 HipsAt{0};
    std::array<Quaternion, HumanBoneCount> Turns{};
};

/// Puts a pose onto the ground where the body stands: planted feet keep their place in the world, and the legs follow.
class BodySolver {
public:
    struct Place {
        Vector3 At{0};
        Quaternion Turn{1, 0, 0, 0};
        float Scale = 1;
        bool IsOnGround = true;
        /// Height of the ground at a foot that the body stands near; none: as high as the body.
        float (*GroundAt)(Vector3 foot) = nullptr;
    };
    /// After a jump in space: nothing is held from before.
    void Reset();
    /// The knees take up a fall of so many seconds.
    void Land(float fallSeconds);
    /// The ground has moved so far, and planted feet with it.
    void Carry(Vector3 way);
    /// `lean`: degrees, to the right.
    void Solve(const Skeleton& skeleton, Pose pose, const Place& place, float lean, float seconds, BonePose& bones);

private:
    struct Foot {
        bool IsPlanted = false;
        Vector3 Held{0};      // in the world
        float FoundFrom = 0;  // m, how high the body stood when the foot found the ground
        float HeldYaw = 0;
        Vector3 Off{0};  // from the clip's place, in the world
        float YawOff = 0;
        float Step = -1;  // share of a step that brings it back to the clip; below 0: none
        Vector3 StepFrom{0};
        float StepYawFrom = 0;
    };
    /// The hips come after the height of kerbs and stairs, and sink after a landing.
    void FollowGround(const Place& place, float seconds);
    /// Where the ankle belongs, below the animator's object; turns the pose's foot with a planted one.
    Vector3 PlaceAnkle(const Skeleton& skeleton, int side, Pose& pose, const Place& place, float seconds);
    /// The hips go as low as a planted foot needs them.
    void LowerToReach(const Skeleton& skeleton, const std::array<Vector3, 2>& ankles, const Quaternion& hips,
                      float seconds, Vector3& hipsAt);
    void HoldFoot(int side, Vector3 clipAt, float clipHeight, float yaw, const Place& place, float seconds,
                  float& lift);
    void SolveLeg(const Skeleton& skeleton, int side, Vector3 hipsAt, const Quaternion& hips, Vector3 ankle,
                  const Quaternion& foot, BonePose& bones) const;

    std::array<Foot, 2> _feet;
    bool _isFresh = true;
    Vector3 _lastAt{0};
    float _stoodFor = 0;              // s, since the body moved over the ground
    float _behind = 0;                // m, how far the hips still are from a kerb's or stair's new height
    float _sink = 0, _sinkSpeed = 0;  // m, m/s: of the hips after a landing
    float _reach = 0;                 // m, hips lowered for a foot that stands deeper
};

}  // namespace engine
