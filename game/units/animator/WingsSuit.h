#pragma once
#include <string>
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Gradient.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
class TrailRenderer;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

/// How one bone is turned in a pose.
struct TransformRotationState {
    void Save();
    void Lerp(const TransformRotationState& from, const TransformRotationState& to, float lerp) const;

    Ref<engine::Transform> Transform;
    Quaternion Rotation{1, 0, 0, 0};  // local

    DESCRIBED(TransformRotationState)
};

/// A pose of the wings. All poses list the same bones in the same order.
class WingsPose : public Component {
public:
    void Lerp(const WingsPose& from, const WingsPose& to, float lerp) const;  // moves this one's bones
    void FillRotations();                                                     // from the bones' current rotations

private:
    std::string poseName;
    std::vector<TransformRotationState> boneRotations;

    DESCRIBED(WingsPose)
};

class IWingsSuit {
public:
    virtual ~IWingsSuit() = default;
    virtual void SetTilt(Vector3 forward) = 0;  // the direction of flight
    virtual float LeftTrailPower() const = 0;
    virtual void SetLeftTrailPower(float power) = 0;  // 0 to 1
    virtual float RightTrailPower() const = 0;        // 0 to 1
    virtual void SetRightTrailPower(float power) = 0;
};

/// A skin's wings, which tilt with the flight and leave trails.
class WingsSuit : public Component, public IWingsSuit {
public:
    void SetTilt(Vector3 forward) override { UpdateState(GetWingsState(forward)); }
    float LeftTrailPower() const override { return _leftWing; }
    void SetLeftTrailPower(float power) override;
    float RightTrailPower() const override { return _rightWing; }
    void SetRightTrailPower(float power) override;
    float GetWingsState(Vector3 forward) const;  // 1: up, 0: level, -1: down

protected:
    void OnCreated() override;

private:
    using Trails = std::vector<Ref<TrailRenderer>>;
    using Particles = std::vector<Ref<ParticleSystem>>;
    void UpdateState(float state);
    void UpdateTrailPower(float power, const Trails& trails, const Particles& particles) const;

    float attackAngle = 45;  // degrees; from this angle on it is fully tilted
    Ref<WingsPose> glidingPose, attackUpPose, attackDownPose;
    Ref<WingsPose> currentPose;         // the one with the wings' bones
    AnimationCurve curveAlphaProgress;  // maps power to the trails' opacity
    Trails leftWingTrails;              // at least one, and as many particle systems
    Particles leftWingParticles;
    Trails rightWingTrails;
    Particles rightWingParticles;

    float _leftWing = 0, _rightWing = 0;
    float _cachedEmission = 0;    // as authored
    Gradient _cachedTrailColors;  // as authored

    DESCRIBED(WingsSuit)
};

}  // namespace game
