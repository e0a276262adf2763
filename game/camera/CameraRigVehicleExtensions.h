#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Vector.h"
#include "engine/camera/RigExtension.h"

namespace engine {
struct Contact;
struct ThirdPersonBody;
}  // namespace engine

namespace game {
using namespace engine;

class IPlayerProvider;
class IUnit;
class IVehicle;

/// The base of what the camera does while the player drives.
class CameraRigPlayerProvider : public RigExtension {
public:
    void Construct(IObjectResolver* objectResolver) { _objectResolver = objectResolver; }

protected:
    IUnit* Player();                           // nullptr: none yet
    IVehicle* Vehicle();                       // nullptr: the player is on foot
    ThirdPersonBody* FollowComponent() const;  // nullptr: the camera has another kind of body

private:
    IObjectResolver* _objectResolver = nullptr;
    IPlayerProvider* _playerProvider = nullptr;

    DESCRIBED(CameraRigPlayerProvider)
};

/// Widens the field of view as the car gets faster.
class CameraRigVelocityFOV : public CameraRigPlayerProvider {
public:
    void OnStage(RigCamera& camera, RigStage stage, RigState& state, float seconds) override;
    DESCRIBED(CameraRigVelocityFOV)
};
class CameraRigVelocityOffset : public CameraRigPlayerProvider {
public:
    void OnStage(RigCamera& camera, RigStage stage, RigState& state, float seconds) override;
    DESCRIBED(CameraRigVelocityOffset)
};
/// Gives the camera each car's own distance, plus the extra one during a boost.
class CameraRigVehicleEffects : public CameraRigPlayerProvider {
public:
    void OnStage(RigCamera& camera, RigStage stage, RigState& state, float seconds) override;
    bool OnTransitionFrom(RigCamera* outgoing, Vector3 up, float seconds) override;

protected:
    void OnCreated() override;

private:
    Vector2 _defaultFollowOffset{7, -0.7f};  // distance, height of the shoulder
    float _interpolationValue = 0;           // of the boost

    DESCRIBED(CameraRigVehicleEffects)
};
/// Shakes the picture when the car hits something hard.
class CameraRigCrash : public CameraRigPlayerProvider {
public:
    void OnStage(RigCamera& camera, RigStage stage, RigState& state, float seconds) override;

private:
    void OnCollision(IVehicle* vehicle, const Contact& contact);

    Ref<IVehicle> _vehicle;  // the one whose collisions it listens to
    Subscription _collisions;

    DESCRIBED(CameraRigCrash)
};
/// Keeps a limit for how far the camera may lag behind in a drift; nothing uses it yet.
class CameraRigDrift : public CameraRigPlayerProvider {
private:
    float maxAngleInDrift = 30;  // degrees

    DESCRIBED(CameraRigDrift)
};
/// Lets the camera fall back while the car accelerates, and lean forwards when it brakes.
class CameraRigAccelerationGForce : public CameraRigPlayerProvider {
public:
    void OnStage(RigCamera& camera, RigStage stage, RigState& state, float seconds) override;

protected:
    void OnEnabled() override;

private:
    float _previousSpeed = 0, _speedDelta = 0, _speedDeltaVelocity = 0;

    DESCRIBED(CameraRigAccelerationGForce)
};

}  // namespace game
