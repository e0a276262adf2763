/*
 * Gives a unit's animations their effects, sounds and camera work. Animation events come in by
 * name through OnAnimationEvent, or through the animator behaviours registered in OnCreated, and
 * end in the Play methods. A preset effect goes from PlayEffect to CreateAndPlayEffect, which
 * finds the bone and asks a pool for an element, and then to Place, which sets its mesh, parent,
 * position and rotation in that order. Construct supplies the pools and the camera manager; until
 * then the calls that need them do nothing.
 */
#include "game/units/animator/UnitAnimator.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/base/Geometry.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/loop/Clock.h"
#include "engine/physics/CharacterController.h"
#include "engine/render/Camera.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/camera/ICameraManager.h"
#include "game/camera/ICameraSlowMotion.h"
#include "game/camera/IThirdPersonCamera.h"
#include "game/common/CameraUtility.h"
#include "game/common/effects/EffectPoolableElement.h"
#include "game/common/effects/EffectPreset.h"
#include "game/common/effects/EffectsInvoker.h"
#include "game/common/log/DevLogs.h"
#include "game/common/pools/PoolsStorage.h"
#include "game/units/IUnit.h"
#include "game/units/animator/AnimatorEvents.h"
#include "game/units/animator/Footsteps.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/state/IUnitState.h"

namespace game {

namespace {

constexpr const char* RootBone = "Root";  // the ground under the unit
constexpr float SkinWidth = 0.04f;        // m above that ground, if there is no body to ask

// Looked up again at each call, so a new main camera is picked up. Both SlowMotion overloads do
// nothing if this returns nullptr.
ICameraSlowMotion* FindSlowMotion() {
    const Camera* camera = Camera::Main();
    return camera == nullptr ? nullptr : camera->Object().Get<ICameraSlowMotion>();
}

/// Moves an effect to its starting place. `body` is the unit's; nullptr: it has none.
void MoveTo(Transform& place, const EffectPreset& preset, const Transform& bone, Vector3 aboveBone,
            const Transform* body) {
    // A local position counts from the parent, so Place sets the parent before it calls this.
    if (preset.UseLocalParameters) {
        place.SetLocalPosition(aboveBone);
    } else {
        place.SetPosition(bone.Position() + aboveBone);
    }
    // Here the offset is added along the world's axes, whichever way the unit faces.
    if (!preset.AttachToBoneTranslation || body == nullptr) {
        place.SetPosition(place.Position() + preset.Offset);
    } else if (preset.UseLocalParameters) {
        place.SetLocalPosition(preset.Offset);
    } else {
        // Turned with the body, so an offset in front of the unit stays in front when it faces
        // another way.
        place.SetPosition(place.Position() + body->Rotation() * preset.Offset);
    }
}
// Takes a starting rotation from the carrier, the parent or the bone, then adds the preset's own
// angles.
void Turn(Transform& place, const EffectPreset& preset, const Transform& bone, const Transform& carrier) {
    if (!preset.boneRotation) {
        place.SetRotation(carrier.Rotation());
    } else if (preset.UseLocalParameters) {
        place.SetLocalRotation({1, 0, 0, 0});
    } else {
        place.SetRotation(bone.Rotation());
    }
    // Multiplied on the right, so the preset's angles apply in the axes of the rotation just set.
    place.SetLocalRotation(place.LocalRotation() * FromEuler(preset.Rotation));
}

}  // namespace

void UnitAnimator::Construct(PoolsStorage* effectsPoolsManager, ICameraManager* cameraManager,
                             IGameFeaturesConfiguration*, IGameSettingsConfiguration*) {
    _poolsStorage = effectsPoolsManager;
    _cameraManager = cameraManager;
}

void UnitAnimator::OnCreated() {
    AbstractUnitAnimator::OnCreated();
    engine::Animator* source = AnimatorController();
    // Without an animator there are no behaviours to register with.
    if (source == nullptr) return;
    AnimatorEventUtility::RegisterEffectEvent({this, &UnitAnimator::PlayEffect},
                                              source->Behaviours<EffectAnimatorEvent>());
    AnimatorEventUtility::RegisterSoundEvent({this, &UnitAnimator::PlaySound},
                                             source->Behaviours<SoundAnimatorEvent>());
    AnimatorEventUtility::RegisterGenderSoundEvent({this, &UnitAnimator::PlayGenderBasedSound},
                                                   source->Behaviours<GenderSoundAnimatorEvent>());
}

// ---- the camera

void UnitAnimator::SetCameraToGameState() {
    if (_cameraManager == nullptr) return;
    const IUnit* unit = LinkedUnit();
    // An animator without a unit counts as out of battle.
    bool isInBattle = unit != nullptr && unit->State()->InBattle().Value();
    CameraType kind = isInBattle ? CameraType::None : CameraType::Game;
    _cameraManager->ResetCameraPosition(_cameraManager->GetCamera(kind));
    if (auto info = DevLogs::Info()) {
        info.Log("Called game camera type:" + NameOf(kind));
    }
}

// Within Reach the strength isn't weakened by distance. Without a cached camera the distance can't
// be measured, and the shake goes ahead.
void UnitAnimator::CamShake(float effectsShakeCamera) {
    constexpr float Reach = 20;  // m; the player doesn't feel others fighting down the street
    const Transform* eye = CameraUtility::GetCachedCamera();
    if (effectsShakeCamera <= 0 || _cameraManager == nullptr) return;
    if (eye != nullptr && Distance(eye->Position(), GetTransform().Position()) > Reach) return;
    if (IThirdPersonCamera* camera = _cameraManager->PlayerCamera()) camera->Shake(effectsShakeCamera);
}

void UnitAnimator::CompleteCameraBlend() {
    if (_cameraManager != nullptr) _cameraManager->CompleteCurrentBlend();
}

void UnitAnimator::SlowMotion(float duration) {
    if (ICameraSlowMotion* slowMotion = FindSlowMotion()) slowMotion->StartSlowMotionDelay(duration);
}

void UnitAnimator::SlowMotion(const SlowMotionSettings& slowMotionSettings) {
    if (ICameraSlowMotion* slowMotion = FindSlowMotion()) slowMotion->StartSlowMotion(slowMotionSettings);
}

// ---- effects

void UnitAnimator::ShowHitEffect(std::string_view effectName) {
    EffectsInvoker::Request(EffectRequest(BodyPosition(), std::string(effectName)));
}

// The place is still the body's; the bone goes into the request beside it.
void UnitAnimator::ShowHitEffect(std::string_view effectTag, HumanBone effectsTargetBone) {
    EffectsInvoker::Request(EffectRequest(BodyPosition(), std::string(effectTag), GetBone(effectsTargetBone)));
}

void UnitAnimator::ShowHitEffect(std::string_view effectTag, Transform* parent, Vector3 point) {
    EffectsInvoker::Request(EffectRequest(point, std::string(effectTag), parent));
}

void UnitAnimator::ShowDustEffectLand(float power) {
    EffectRequest dust(FootPosition(), "dustLandEffect");
    // Set before the request is moved away in the next statement.
    dust.Power = power;
    EffectsInvoker::Request(std::move(dust));
}

void UnitAnimator::ShowRestoreHealthEffect(RestoreHealthMethod method) {
    if (method == RestoreHealthMethod::PickUp) EffectsInvoker::Request(EffectRequest(BodyPosition(), "healthEffect"));
}

void UnitAnimator::PlayEffect(const EffectPreset* preset) {
    if (preset != nullptr) CreateAndPlayEffect(*preset);
}

// Returns nullptr if there are no pools or no bone. The humanoid bone is used only when the preset
// names no other.
EffectPoolableElement* UnitAnimator::CreateAndPlayEffect(const EffectPreset& preset) {
    if (_poolsStorage == nullptr) return nullptr;
    Transform* bone =
        preset.NonHumanoidBone.empty() ? GetBone(preset.Bone) : GetBone(std::string_view(preset.NonHumanoidBone));
    // A skeleton needn't have a bone called Root: the skin's own transform stands in for it.
    if (bone == nullptr && preset.NonHumanoidBone == RootBone) bone = SkinTransform();
    if (bone == nullptr) {  // checked before an element is taken from its pool
        DevLogs::LogError("Can't find bone " + preset.NonHumanoidBone + " for " + preset.Effect.tag + " effect");
        return nullptr;
    }
    // The lambda captures by reference, so it has to run before this method returns and mustn't be
    // stored.
    return _poolsStorage->RetrieveElement<EffectPoolableElement>(
        preset.Effect.tag, [&](EffectPoolableElement* element) { Place(*element, preset, *bone); });
}

/// Makes an effect come out of a mesh: the unit's own, or the one with the preset's name.
void UnitAnimator::SetOrigin(EffectPoolableElement& element, const EffectPreset& preset) const {
    // The unit's own mesh wins if both flags are set; the custom name isn't looked at then.
    if (preset.UseUnitMesh) {
        for (auto* particles : element.Object().GetAll<ParticleSystem>()) particles->Origin.Skin = SelectedSkin();
        return;
    }
    if (!preset.UseCustomMesh || preset.CustomMeshName.empty()) return;
    const auto renderers = AllRenderers();
    const auto mesh = std::ranges::find_if(
        renderers, [&preset](const Renderer* renderer) { return renderer->Object().Name() == preset.CustomMeshName; });
    if (mesh == renderers.end()) return;
    for (auto* particles : element.Object().GetAllInChildren<ParticleSystem>(true)) particles->Origin.Skin = *mesh;
}

void UnitAnimator::Place(EffectPoolableElement& element, const EffectPreset& preset, Transform& bone) const {
    SetOrigin(element, preset);
    const IUnitBody* unitBody = LinkedUnit() == nullptr ? nullptr : LinkedUnit()->Body();
    Transform* body = unitBody == nullptr ? nullptr : unitBody->Transform();
    // Without a body the animator's own transform is the one to follow and to take the rotation
    // from.
    Transform& carrier = body == nullptr ? GetTransform() : *body;
    Transform& place = element.GetTransform();
    // The rotation flag is asked first and makes the bone the parent, even if the translation flag
    // is set too. With translation alone the parent is the carrier; with neither there is none,
    // and the effect doesn't follow the unit.
    if (preset.AttachToBoneRotation) {
        place.SetParent(&bone);
    } else {
        place.SetParent(preset.AttachToBoneTranslation ? &carrier : nullptr);
    }
    element.lifetime = preset.Lifetime;
    element.useRealTime = preset.useRealtime;
    if (preset.setScale) place.SetLocalScale(preset.Scale);

    Vector3 aboveBone{0};
    // Root stands for the ground, so the effect is lifted by the controller's skin width, or by
    // 0.04 m if there is no controller.
    if (preset.NonHumanoidBone == RootBone) {
        const CharacterController* controller = unitBody == nullptr ? nullptr : unitBody->CharacterController();
        aboveBone.y = controller == nullptr ? SkinWidth : controller->SkinWidth();
    }
    MoveTo(place, preset, bone, aboveBone, body);
    Turn(place, preset, bone, carrier);
}

// ---- sounds

void UnitAnimator::OnAnimationEvent(std::string_view name, std::string_view text) {
    // Other names are passed over. The text is a sound's name, or a preset's for PlayEffect; Step
    // makes no use of it.
    if (name == "PlaySFX") PlaySFX(std::string(text));
    if (name == "PlayEffect") PlayEffect(Assets::Load<EffectPreset>(text));
    if (name == "Step") PlayStep();
}

/// Only plays steps close by: a street full of people would leave no source for the hero's own.
void UnitAnimator::PlayStep() const {
    constexpr float Heard = 12;  // m
    const Camera* camera = Camera::Main();
    const Vector3 foot = GetTransform().Position();
    // A step at exactly 12 m is still played; without a camera there is no distance to judge by,
    // and none is.
    if (camera == nullptr || Distance(camera->GetTransform().Position(), foot) > Heard) return;
    Footsteps::PlayAt(foot);
}

void UnitAnimator::PlaySFX(const std::string& sfxName) {
    // 1 m above the unit's position, while PlaySound plays at the position itself.
    GlobalAudioPlayer::PlaySFXAtPosition(sfxName, GetTransform().Position() + Vector3(0, 1, 0));
}

void UnitAnimator::PlaySound(const std::string& effect) {
    GlobalAudioPlayer::PlaySFXAtPosition(effect, GetTransform().Position());
}

void UnitAnimator::PlayGenderBasedSound(const std::string& effect, bool forMale) {
    constexpr float Breath = 1.2f;  // s; nobody cries out at every blow of a flurry
    // A cry meant for the other sex returns here and leaves the timer alone. One at 10.0 s sets it
    // to 11.2, so another at 11.0 is dropped and doesn't lengthen the wait.
    if (forMale != IsMale() || Clock::Time() < _nextCry) return;
    _nextCry = Clock::Time() + Breath;
    PlaySound(effect);
}

DESCRIBE_DERIVED(UnitAnimator, AbstractUnitAnimator)

}  // namespace game
