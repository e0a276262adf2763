#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/HumanBone.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/loop/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/timeline/TimelineTarget.h"
#include "game/activities/cutscenes/CutsceneProviders.h"
#include "game/activities/cutscenes/ICutsceneRebinder.h"
#include "game/units/animator/AnimatorTriggerInfo.h"

namespace engine {
class Animator;
class Camera;
class Renderer;
class Material;
class RigCamera;
}  // namespace engine

namespace game {
using namespace engine;

class ICameraManager;
class IPlayerTransformFollower;

// Parts of the game that can be put into a timeline. The objects referenced by a rebinder are the timeline's own
// placeholders for things found in the world.

/// Binds something in the game to one track of a cutscene.
class AbstractCutsceneRebinder : public ICutsceneRebinder {
public:
    void Prepare(IObjectResolver& container) final;
    void Rebind(TimelinePlayer& director) override;
    void Complete() override {}

protected:
    virtual void OnPrepare(IObjectResolver& container) = 0;  // once
    virtual TimelineTarget KeyObject() const = 0;
    virtual TimelineTarget TargetObject() const = 0;

private:
    bool _isPrepared = false;
};

/// Lets a track move something on a unit's bone.
class UnitBoneRebinder : public AbstractCutsceneRebinder {
protected:
    void OnPrepare(IObjectResolver& container) override;
    TimelineTarget KeyObject() const override { return sourceBone.Get(); }
    Transform* Bone() const;          // nullptr: the unit has no bone of that name
    SceneObject& BoneObject() const;  // throws in that case

public:
    bool isPlayer = false;  // false: the provider finds the unit
    std::shared_ptr<ICutsceneUnitProvider> UnitProvider;
    std::string targetBone;
    Ref<SceneObject> sourceBone;

private:
    IPlayerProvider* _playerProvider = nullptr;
    DESCRIBED(UnitBoneRebinder)
};
class UnitBoneTransformRebinder final : public UnitBoneRebinder {
    TimelineTarget TargetObject() const override { return Bone(); }
    DESCRIBED(UnitBoneTransformRebinder)
};
class UnitBoneGameObjectRebinder final : public UnitBoneRebinder {
    TimelineTarget TargetObject() const override;
    DESCRIBED(UnitBoneGameObjectRebinder)
};
class UnitBoneAnimatorRebinder final : public UnitBoneRebinder {
    TimelineTarget TargetObject() const override;
    DESCRIBED(UnitBoneAnimatorRebinder)
};

/// A real unit takes the place of a placeholder.
class UnitRebinder final : public ICutsceneRebinder {
public:
    void Prepare(IObjectResolver& container) override;
    void Rebind(TimelinePlayer& director) override;
    void Complete() override;

    bool bindOnlyFinalPosition = false;  // shows the placeholder, and puts the unit in its place afterwards
    Ref<Transform> root;                 // the placeholder …
    Ref<Animator> skin;                  // … and its skin
    AnimatorTriggerInfo finalAnimation;  // empty name: none
    std::shared_ptr<ICutsceneUnitProvider> unitProvider;

private:
    IPlayerTransformFollower* _playerTransformFollower = nullptr;
    bool _isProtected = false;  // by this rebinder, until it is complete
    DESCRIBED(UnitRebinder)
};

/// Hides a unit while the cutscene is playing.
class UnitDisableRebinder final : public ICutsceneRebinder {
public:
    void Prepare(IObjectResolver& container) override { UnitProvider->Prepare(container); }
    void Rebind(TimelinePlayer& director) override;
    void Complete() override;

    Ref<Transform> targetPosition;  // where it reappears; none: where it was
    std::shared_ptr<ICutsceneUnitProvider> UnitProvider;

private:
    DESCRIBED(UnitDisableRebinder)
};

class CarRebinder final : public ICutsceneRebinder {
public:
    void Prepare(IObjectResolver& container) override;
    void Rebind(TimelinePlayer& director) override;
    void Complete() override {}

    bool rebindOnlyPosition = false;  // no track moves the car
    Ref<Transform> _root;             // the placeholder
    std::shared_ptr<ICutsceneCarProvider> CutsceneCarProvider;

private:
    DESCRIBED(CarRebinder)
};

/// Shows the cutscene through the game's own camera.
class CameraRebinder final : public ICutsceneRebinder {
public:
    void Prepare(IObjectResolver& container) override;
    void Rebind(TimelinePlayer& director) override;
    void Complete() override;

    Ref<Transform> cameraTransform;
    Ref<Animator> cameraAnimator;

private:
    ICameraManager* _cameraManager = nullptr;
    DESCRIBED(CameraRebinder)
};

/// Makes one thing follow another every frame until the cutscene ends.
class CutsceneSynchronizer : public ICutsceneRebinder {
public:
    ~CutsceneSynchronizer() override { _routine.Stop(); }
    void Rebind(TimelinePlayer& director) override;
    void Complete() override { _routine.Stop(); }

protected:
    virtual void Synchronize() = 0;

private:
    Routine _routine;
};
/// Moves the game's own camera to another one's place.
class ResetCutsceneCamera final : public CutsceneSynchronizer {
public:
    void Prepare(IObjectResolver& container) override;

    bool useVirtualCamera = false;  // selects one of the next two
    Ref<Camera> targetCamera;
    Ref<RigCamera> virtualCamera;

private:
    void Synchronize() override;
    ICameraManager* _cameraManager = nullptr;
    DESCRIBED(ResetCutsceneCamera)
};
class FollowUnitToTransform final : public CutsceneSynchronizer {
public:
    void Prepare(IObjectResolver& container) override { UnitProvider->Prepare(container); }

    Ref<Transform> TargetTransform;
    std::shared_ptr<ICutsceneUnitProvider> UnitProvider;

private:
    void Synchronize() override;
    DESCRIBED(FollowUnitToTransform)
};

class VirtualCameraLookAtRebinder final : public ICutsceneRebinder {
public:
    void Prepare(IObjectResolver& container) override { unitProvider->Prepare(container); }
    void Rebind(TimelinePlayer& director) override;
    void Complete() override {}

    Ref<RigCamera> TargetVirtualCamera;
    HumanBone CameraLookAtBone = HumanBone::Head;
    std::shared_ptr<ICutsceneUnitProvider> unitProvider;

private:
    DESCRIBED(VirtualCameraLookAtRebinder)
};

/// Puts an object of the cutscene into a unit's hand. It is gone after the first play.
class GameObjectRebinder final : public ICutsceneRebinder {
public:
    void Prepare(IObjectResolver& container) override { unitProvider->Prepare(container); }
    void Rebind(TimelinePlayer& director) override;
    void Complete() override;

    Ref<SceneObject> GameObject;
    Vector3 Position{0};  // relative to the bone
    Vector3 Rotation{0};  // relative to the bone, degrees
    HumanBone TargetBone = HumanBone::RightHand;
    std::shared_ptr<ICutsceneUnitProvider> unitProvider;

private:
    DESCRIBED(GameObjectRebinder)
};

/// Stops rendering the game while the cutscene's own camera is on.
class RenderingRebinder final : public ICutsceneRebinder {
public:
    void Prepare(IObjectResolver& container) override;
    void Rebind(TimelinePlayer& /*director*/) override {}
    void Complete() override {}

    Ref<Camera> cutsceneCamera;

private:
    DESCRIBED(RenderingRebinder)
};

enum class RuntimePlatform { Desktop, Phone };
DESCRIBE_ENUM(RuntimePlatform, Desktop, Phone)
struct PlatformDependantAnimatorConfig {
    RuntimePlatform platform = RuntimePlatform::Desktop;
    const SceneObject* objectToReplace = nullptr;  // a template

    DESCRIBED(PlatformDependantAnimatorConfig)
};
class PlatformDependantAnimatorRebinder final : public AbstractCutsceneRebinder {
public:
    Ref<Animator> cutsceneAnimator;
    std::vector<PlatformDependantAnimatorConfig> configs;

private:
    void OnPrepare(IObjectResolver& container) override;
    TimelineTarget KeyObject() const override;
    TimelineTarget TargetObject() const override;
    Ref<Animator> _targetAnimator;
    DESCRIBED(PlatformDependantAnimatorRebinder)
};
struct PlatformDependantMaterialConfig {
    RuntimePlatform platform = RuntimePlatform::Desktop;
    const Material* materialToReplace = nullptr;

    DESCRIBED(PlatformDependantMaterialConfig)
};
class PlatformDependantMaterialRebinder final : public ICutsceneRebinder {
public:
    void Prepare(IObjectResolver& container) override;
    void Rebind(TimelinePlayer& /*director*/) override {}
    void Complete() override {}

    Ref<engine::Renderer> Renderer;
    std::vector<PlatformDependantMaterialConfig> Configs;

private:
    DESCRIBED(PlatformDependantMaterialRebinder)
};

}  // namespace game
