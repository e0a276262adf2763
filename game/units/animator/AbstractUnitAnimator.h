/*
 * Gathers a skin's engine animator, bones, renderers and helper components behind one interface
 * for game code. Commands go in through the setters and triggers, while values such as movement
 * speed and direction are read back from fields kept here. Events travel the other way:
 * AnimatorEvent hands an action's text to whoever listens to AnimationEvent. SetLinkedUnit ties
 * the skin to its wearer and RemoveLinkedUnit unties it, so code here must cope with having no
 * unit.
 */
#pragma once
#include <optional>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/units/SkinId.h"
#include "game/units/animator/AnimatorStateInfoSet.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/UnitAnimationsStyle.h"

namespace game {

class IUnitSkinPart;

/// A bone that the animator itself doesn't know.
struct CachedBoneLink {
    // An entry whose bone isn't filled in counts as the hips, not as "no bone".
    HumanBone humanBone = HumanBone::Hips;
    Ref<Transform> boneTransform;

    DESCRIBED(CachedBoneLink)
};

/// The game's only access to a skin's animation. Skins are pooled; while one is worn, it is linked to its unit.
class AbstractUnitAnimator : public Component, public IUnitAnimator {
public:
    static constexpr bool Injected = false;  // the skin pool passes the services

    // Returned by reference so that callers can add and remove their own listeners; the reference
    // is good only as long as this component lives.
    Event<const std::string&>& AnimationEvent() override { return _animationEvent; }
    Event<Vector3, Quaternion>& OnRootUpdate() override { return _onRootUpdate; }
    IUnitEquipment* Equipment() const override { return _equipment; }
    // The type is written game::SkinId because inside this class the plain name SkinId means this
    // method.
    const game::SkinId& SkinId() const override { return _skinId; }
    // Only records the id; the parts and renderers stay as they are.
    void SetSkinId(const game::SkinId& skinId) override { _skinId = skinId; }
    bool IsMale() const override { return _isMale; }
    // This and the next two getters return the stored pointer as it is, which is null until one
    // has been set, so callers must test it.
    IHeadTrack* HeadTrack() const override { return _headTrack; }
    IArmBonesProvider* ArmBones() const override { return _armBones; }
    IRagdoll* Ragdoll() const override { return _ragdoll; }
    bool IsExist() const override;

    float MovementSpeed() const override { return _animatorMovementSpeed; }
    void SetMovementSpeed(float speed) override;
    // The x is the sideways share and the y the forward share: side .5 and forward 1 give {.5, 1}.
    Vector2 MovementDirection() const override { return {_animatorMoveSide, _animatorMoveForward}; }
    void SetMovementDirection(Vector2 direction) override;
    // Reads the same field as the x of MovementDirection, so with a sideways share of .5 this is
    // .5 too. Turning and sidestepping can't be told apart by these getters.
    float TurnSpeed() const override { return _animatorMoveSide; }
    void SetTurnSpeed(float speed) override;

    void Reset() override;
    void SetLinkedUnit(IUnit* unit) override;
    // Goes through the virtual SetLinkedUnit, so a subclass that overrides it sees the unlinking
    // as well.
    void RemoveLinkedUnit() { SetLinkedUnit(nullptr); }

    Transform* SkinTransform() const override;
    Transform* AimPoint() const override { return _aimPoint.Get(); }
    bool ApplyRootMotion() const override;
    void SetApplyRootMotion(bool apply) override;
    Renderer* SelectedSkin() const override;
    // A view of the vector, not a copy: it must not be kept while the list of renderers may
    // change.
    std::span<Renderer* const> ActiveRenderers() const override { return activeRenderers; }
    std::span<Renderer* const> AllRenderers() const override { return allRenderers; }
    engine::Animator* AnimatorController() const override { return animator.Get(); }
    // Null while there is no set. Otherwise the pointer leads into the optional itself and ends
    // with its content.
    game::AnimatorStateInfoSet* AnimatorStateInfoSet() override { return _stateInfos ? &*_stateInfos : nullptr; }
    UnitAnimationsStyle* Style() override;
    const UnitAnimatorPreset* Preset() const override { return preset; }
    const game::WeaponIKAdjustList* WeaponIKAdjustList() const override { return _weaponIKAdjust; }
    // Only the pointer is stored, so the list must outlive its use here.
    void SetWeaponIKAdjustList(const game::WeaponIKAdjustList* list) override { _weaponIKAdjust = list; }

    // These do nothing until the animator is ready.
    void SetAnimatorBool(int parameter, bool value) override;
    void SetAnimatorFloat(int parameter, float value) override;
    void SetAnimatorFloat(std::string_view parameter, float value);
    void SetAnimatorInt(int parameter, int value) override;
    void SetAnimatorInt(std::string_view parameter, int value);
    void ToggleTrigger(int triggerHash) override;
    void ToggleTrigger(std::string_view trigger) override;
    void ResetTrigger(int triggerHash) override;
    void ResetTrigger(std::string_view trigger) override;
    void ResetAllTriggers() override;
    void InterruptFullBodyLayer() override;

    Transform* GetBone(HumanBone bone) const override;
    Transform* GetBone(std::string_view customBone) const override;
    Vector3 BodyPosition() const;  // of the upper chest
    Vector3 FootPosition() const;  // slightly above the ground
    Vector3 RootPosition() const;
    Vector3 DeltaPosition() const;
    Quaternion RootRotation() const;

    void SetStyles(const UnitAnimationsStyle& style) override;
    float SetTrigger(std::string_view trigger, int index) override;
    float SetTrigger(const AnimatorTriggerInfo& triggerInfo) override;
    // A default argument comes from the type through which the call is made, so this -1 applies to
    // calls through AbstractUnitAnimator and its override can't change it.
    float TakeHit(int dataHitIndex = -1) override;
    void SetDeathState(bool isDead, int lastHitDeathId = -1) override;
    float GetDuration(std::string_view trigger, int index) const;
    float GetDuration(const AnimatorTriggerInfo& triggerInfo) const;
    float GetDurationAfterHit(const AnimatorTriggerInfo& triggerInfo) const;

    void RegisterAnimatorEvent(Delegate<void(const std::string&)> listener) override;
    void UnregisterAnimatorEvent(const Delegate<void(const std::string&)>& listener) override;
    // Calls the listeners directly, without asking whether the animator is ready.
    void AnimatorEvent(const std::string& action) override { _animationEvent(action); }

protected:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;

    // Null between two wearers, so subclasses must test it.
    IUnit* LinkedUnit() const { return _unit.Get(); }

private:
    void InitializeComponents();
    void AttributesChanged();
    void RefreshStyle();
    void ReportRoot();
    bool IsReady() const;

    const UnitAnimatorPreset* preset = nullptr;  // none: the one for all people
    Ref<engine::Animator> animator;
    bool _isMale = true;
    const game::WeaponIKAdjustList* _weaponIKAdjust = nullptr;
    Ref<Transform> _aimPoint;
    std::vector<CachedBoneLink> cachedBones;

    IHeadTrack* _headTrack = nullptr;
    IArmBonesProvider* _armBones = nullptr;
    IRagdoll* _ragdoll = nullptr;
    IUnitEquipment* _equipment = nullptr;
    std::vector<IUnitSkinPart*> _parts;
    std::vector<Renderer*> activeRenderers, allRenderers;

    // The movement getters answer from these fields and don't ask the animator, so they work
    // without one and start at 0.
    float _animatorMovementSpeed = 0, _animatorMoveForward = 0, _animatorMoveSide = 0;
    game::SkinId _skinId;
    Ref<IUnit> _unit;
    Subscription _attributeChanges;
    // Optional, so that "no style set" differs from a style that holds only default values.
    std::optional<UnitAnimationsStyle> _battleStyle, _relaxStyle;
    bool _isStrafe = false;
    std::optional<game::AnimatorStateInfoSet> _stateInfos;
    Event<const std::string&> _animationEvent;
    Event<Vector3, Quaternion> _onRootUpdate;

    DESCRIBED(AbstractUnitAnimator)
};

}  // namespace game
