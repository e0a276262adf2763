#pragma once
#include <span>
#include <string>
#include <string_view>

#include "engine/animation/HumanBone.h"
#include "engine/base/Delegate.h"
#include "engine/base/Event.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"
#include "game/units/animator/IAnimatorStateInfoController.h"

namespace engine {
class Animator;
class Renderer;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

struct AnimatorTriggerInfo;
class EffectPoolableElement;
class EffectPreset;
class IArmBonesProvider;
class ICameraManager;
class IGameFeaturesConfiguration;
class IGameSettingsConfiguration;
class IHeadTrack;
class IRagdoll;
class IUnit;
class PoolsStorage;
struct SkinId;
struct SlowMotionSettings;
class UnitAnimationsStyle;
struct UnitAnimatorPreset;
struct WeaponIKAdjustList;

class IUnitEquipment {
public:
    virtual ~IUnitEquipment() = default;
    virtual Transform* GetWeaponSlot(std::string_view weaponType) const = 0;
};

/// The animator of a skin. Setting a parameter that its controller lacks does nothing.
class IUnitAnimator : public IAnimatorStateInfoController {
public:
    virtual Event<const std::string&>& AnimationEvent() = 0;
    virtual Event<Vector3, Quaternion>& OnRootUpdate() = 0;  // the animation's new root
    virtual IUnitEquipment* Equipment() const = 0;
    virtual const game::SkinId& SkinId() const = 0;
    virtual void SetSkinId(const game::SkinId& skinId) = 0;
    virtual bool IsMale() const = 0;
    virtual IHeadTrack* HeadTrack() const = 0;
    virtual IArmBonesProvider* ArmBones() const = 0;
    virtual IRagdoll* Ragdoll() const = 0;
    virtual bool IsExist() const = 0;

    virtual float MovementSpeed() const = 0;
    virtual void SetMovementSpeed(float speed) = 0;
    virtual Vector2 MovementDirection() const = 0;  // side, forward
    virtual void SetMovementDirection(Vector2 direction) = 0;
    virtual float TurnSpeed() const = 0;  // multiplies the sideways part of the direction
    virtual void SetTurnSpeed(float speed) = 0;

    virtual void Construct(PoolsStorage* effectsPoolsManager, ICameraManager* cameraManager,
                           IGameFeaturesConfiguration* gameFeaturesConfiguration,
                           IGameSettingsConfiguration* gameSettingsConfiguration) = 0;
    virtual void Reset() = 0;
    virtual void SetLinkedUnit(IUnit* unit) = 0;  // nullptr unlinks
    virtual void SetCameraToGameState() = 0;
    virtual void SetAnimatorBool(int parameter, bool value) = 0;

    virtual Transform* SkinTransform() const = 0;
    virtual Transform* AimPoint() const = 0;  // nullptr: none
    virtual bool ApplyRootMotion() const = 0;
    virtual void SetApplyRootMotion(bool apply) = 0;
    virtual Renderer* SelectedSkin() const = 0;
    virtual std::span<Renderer* const> ActiveRenderers() const = 0;
    virtual std::span<Renderer* const> AllRenderers() const = 0;
    virtual engine::Animator* AnimatorController() const = 0;
    virtual UnitAnimationsStyle* Style() = 0;  // nullptr: none yet
    virtual const UnitAnimatorPreset* Preset() const = 0;
    virtual const game::WeaponIKAdjustList* WeaponIKAdjustList() const = 0;
    virtual void SetWeaponIKAdjustList(const game::WeaponIKAdjustList* list) = 0;

    virtual void SetAnimatorFloat(int parameter, float value) = 0;
    virtual void SetAnimatorInt(int parameter, int value) = 0;
    virtual Transform* GetBone(HumanBone bone) const = 0;
    virtual Transform* GetBone(std::string_view customBone) const = 0;
    virtual void CamShake(float effectsShakeCamera) = 0;
    virtual void ShowHitEffect(std::string_view effectName) = 0;
    virtual void ShowHitEffect(std::string_view effectTag, HumanBone effectsTargetBone) = 0;
    virtual void ShowHitEffect(std::string_view effectTag, Transform* parent, Vector3 point) = 0;
    virtual void SlowMotion(float duration) = 0;
    virtual void SlowMotion(const SlowMotionSettings& slowMotionSettings) = 0;
    virtual void SetStyles(const UnitAnimationsStyle& style) = 0;
    /// Plays this variant; returns its length in seconds.
    virtual float SetTrigger(std::string_view trigger, int index) = 0;
    virtual float SetTrigger(const AnimatorTriggerInfo& triggerInfo) = 0;
    virtual float TakeHit(int dataHitIndex = -1) = 0;
    virtual void ShowDustEffectLand(float power) = 0;  // 0..1
    virtual void RegisterAnimatorEvent(Delegate<void(const std::string&)> listener) = 0;
    virtual void UnregisterAnimatorEvent(const Delegate<void(const std::string&)>& listener) = 0;
    virtual EffectPoolableElement* CreateAndPlayEffect(const EffectPreset& preset) = 0;  // nullptr: none available
    virtual void SetDeathState(bool isDead, int lastHitDeathId = -1) = 0;
    virtual void ToggleTrigger(int triggerHash) = 0;
    virtual void ToggleTrigger(std::string_view trigger) = 0;
    virtual void ResetTrigger(int triggerHash) = 0;
    virtual void ResetTrigger(std::string_view trigger) = 0;
    virtual void ResetAllTriggers() = 0;
    virtual void AnimatorEvent(const std::string& action) = 0;
    virtual void CompleteCameraBlend() = 0;
    virtual void InterruptFullBodyLayer() = 0;
};

}  // namespace game
