/*
 * Implements small actions that Invoke applies and, where they can be undone, Restore takes back.
 * The Meant helpers choose what most of them work on: the authored reference, or else something
 * found from the action's own place in the scene. Actions that replace a colour, number, material
 * or mesh remember what the first Invoke found, so repeating Invoke before a Restore does not lose
 * the original. The delayed action runs a whole set of other actions through a routine.
 */
#include "game/world/props/PropsActions.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/base/Geometry.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/common/effects/EffectPoolableElement.h"
#include "game/common/effects/EffectsInvoker.h"
#include "game/common/statistics/Analytics.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/units/damage/TickableDamageDealerComponent.h"
#include "game/vehicles/IVehicle.h"

namespace game {

DESCRIBE(AddExplosionForcePropsAction, destroyable)
DESCRIBE(AddTickableDamagePropsAction, _damage, _tickDelay, _target)
DESCRIBE(DealSplashDamagePropsAction, _damage, _damageAttributes, _splashRadius, _impactValue, _carImpactValue,
         _splashImpactProgress, _explosionTransform, _hitLayerMask)
DESCRIBE(DelayPropsAction, _invokeDelay, _actionsDuration, _resetAfterDuration, _actions)
DESCRIBE(DestroyablePlayEffectConfig, _attachToTarget, _target, _effectPreset)
DESCRIBE(DestroyablePropsHealthAction, triggerHealthValue, action)
DESCRIBE(PlayEffectPropsAction, effect)
DESCRIBE(PlaySoundPropsAction, sound, soundAnchor)
DESCRIBE(ReduceMaxSpeedPropsAction, reduceRatio)
DESCRIBE(SetActiveComponentPropsAction, _component, _isActive)
DESCRIBE(SetActivePropsAction, isActive, props)
DESCRIBE(SetKinematicPropsAction, isActive, target)
DESCRIBE(SetMaterialColorPropsAction, _renderer, _materialParameterId, _value, _materialIndex)
DESCRIBE(SetMaterialPropertyPropsAction, _renderer, _materialParameterId, _value, _materialIndex)
DESCRIBE(SetMaterialPropsAction, renderer, material, materialIndex)
DESCRIBE(SetMeshPropsAction, _meshFilter, _mesh)
DESCRIBE(BarrelExplosionAnalytic, barrelId)

namespace {

/// The authored object, or the nearest one above the action.
template <class T> T& Meant(const Ref<T>& authored, const Component& action) {
    // The search has to find a T when nothing was authored, because its result is dereferenced at
    // once.
    return authored ? *authored : *Ref<T>(action.Object().GetInParents<T>(true));
}
// A transform needs no search, since the action has one itself.
Transform& Meant(const Ref<Transform>& authored, const Component& action) {
    return authored ? *authored : action.GetTransform();
}
Material& OwnMaterial(const Ref<Renderer>& authored, const Component& action, int index) {
    return Meant(authored, action).OwnMaterial(static_cast<std::size_t>(index));
}

}  // namespace

void AddExplosionForcePropsAction::Invoke() {
    DestroyableProps& props = Meant(destroyable, *this);
    Vector3 centre = props.LastDamagePosition();
    // The centre takes the height of the collider's lowest edge, so the force also lifts the prop
    // instead of only pushing it sideways.
    centre.y = props.Object().GetInChildren<Collider>()->WorldBounds().Min.y;
    props.Rigidbody()->AddExplosionForce(ExplosionForce, centre, ExplosionRadius, ExplosionUpWardModifier);
}

void AddTickableDamagePropsAction::Invoke() {
    // Ends an earlier burn first, so that repeated calls leave one damage dealer on the target and
    // not several.
    Restore();
    DestroyableProps& target = Meant(_target, *this);
    _fireDamageDealer = target.Object().Add<TickableDamageDealerComponent>();
    _fireDamageDealer->SetFireDamageConfig(&target, _tickDelay, _damage);
}
void AddTickableDamagePropsAction::Restore() {
    if (_fireDamageDealer) _fireDamageDealer->Destroy();
    _fireDamageDealer = nullptr;
}

void DealSplashDamagePropsAction::AfterLoad() {
    if (_hitLayerMask != 0) return;
    _hitLayerMask = MaskOf(Layer::Damagable, Layer::Car, Layer::Ragdoll, Layer::Environment, Layer::Destroyable);
}

void DealSplashDamagePropsAction::Invoke() {
    struct Target {
        Ref<IDamagable> Damagable;
        bool IsVehicle;
        Vector3 ClosestPoint;
    };
    const Vector3 centre = Meant(_explosionTransform, *this).Position();
    std::array<Collider*, MostTargets> found;
    const int count = Physics::OverlapSphere(centre, _splashRadius, _hitLayerMask, found);
    // Targets are collected before any is hit, because a hit may change or destroy other objects.
    // The reference is therefore checked again in the second loop.
    std::vector<Target> targets;
    for (Collider* collider : std::span(found).first(static_cast<std::size_t>(count))) {
        auto* damagable = collider->Object().Get<IDamagable>();
        if (!damagable) continue;
        const auto* props = collider->Object().Get<DestroyableProps>();
        targets.push_back({damagable, props && props->IsVehicle(), collider->ClosestPoint(centre)});
    }
    for (const Target& target : targets) {
        if (!target.Damagable) continue;
        const Vector3 way = target.ClosestPoint - centre, direction = Normalized(way);
        // The share is measured to the nearest point of the collider, not its middle. With a curve
        // that returns its input, 2 m of an 8 m radius gives 1 - 0.25 = 0.75, so a damage of 40
        // becomes 30.
        const float power = 1 - _splashImpactProgress.Evaluate(Length(way) / _splashRadius);
        DamageObject* hit = DamageObject::Instantiate();
        hit->data.damage = power * _damage;
        hit->data.Attributes = {DamageAttributesUtility::Explosion};
        hit->data.Attributes.insert(hit->data.Attributes.end(), _damageAttributes.begin(), _damageAttributes.end());
        // The push fades with the same share as the damage, but starts from a separate value for
        // vehicles.
        hit->TemporaryData().ImpactData = ImpactData{
            direction * (power * (target.IsVehicle ? _carImpactValue : _impactValue)), target.ClosestPoint, direction};
        target.Damagable->TakeHit(hit);
    }
}

void DelayPropsAction::Invoke() {
    // Dropping an earlier run makes the delay count from the latest call. Actions which that run
    // has already applied stay applied.
    _runner.Stop();
    _runner = InvokeLater();
    _runner.Start(*this);
}
void DelayPropsAction::Restore() {
    // Stopping comes first, so that a run still waiting cannot apply the actions again after they
    // were restored.
    _runner.Stop();
    PropsActionUtility::RestoreAll(_actions);
}
Routine DelayPropsAction::InvokeLater() {
    co_await Seconds{_invokeDelay};
    PropsActionUtility::InvokeAll(_actions);
    // Without the reset, the actions stay applied until something calls Restore.
    if (!_resetAfterDuration) co_return;
    co_await Seconds{_actionsDuration};
    Restore();
}

void DestroyablePlayEffectConfig::Invoke() const {
    EffectsInvoker::Request(
        EffectRequest(_target->Position(), &_effectPreset, _attachToTarget ? _target.Get() : nullptr));
}

void PlayEffectPropsAction::Invoke() {
    Transform& target = Meant(effect._target, *this);
    // Gives back an effect still attached from an earlier call, before _element is overwritten and
    // loses track of it.
    Restore();
    EffectPoolableElement* element = EffectInvoker::PlayEffect(&effect._effectPreset, &target);
    // An effect that is not attached is not remembered, so Restore leaves it to run out.
    if (!element || !effect._attachToTarget) return;
    element->GetTransform().SetParent(&target);
    _element = element;
}
void PlayEffectPropsAction::Restore() {
    // An effect that has returned on its own may be in use elsewhere by now.
    if (_element && _element->GetTransform().Parent() == &Meant(effect._target, *this)) _element->ReturnElement();
    _element = nullptr;
}

void PlaySoundPropsAction::Invoke() {
    GlobalAudioPlayer::PlaySFXAtPosition(sound, Meant(soundAnchor, *this).Position());
}

void ReduceMaxSpeedPropsAction::SetRatio(float ratio) {
    // The vehicle is looked up on each call; a prop with none above it is simply skipped.
    if (auto* vehicle = Object().GetInParents<IVehicle>(true)) vehicle->SetMaxSpeedRatio(ratio);
}

// Restore passes the opposite of the authored state here, whatever the state was before Invoke.
void SetActiveComponentPropsAction::SetEnabledTo(bool isEnabled) { _component->SetEnabled(isEnabled); }

void SetActivePropsAction::Invoke() {
    (props ? *props : Meant(Ref<DestroyableProps>(), *this).Object()).SetActive(isActive);
}

void SetKinematicPropsAction::Invoke() { Meant(target, *this).SetKinematic(isActive); }

void SetMaterialColorPropsAction::Invoke() {
    Material& material = OwnMaterial(_renderer, *this, _materialIndex);
    // Only the first call stores the colour. A second Invoke would otherwise read back _value, and
    // Restore would then keep that colour.
    if (!_stored) _stored = material.GetColor(_materialParameterId);
    material.SetColor(_materialParameterId, _value);
}
void SetMaterialColorPropsAction::Restore() {
    if (_stored) OwnMaterial(_renderer, *this, _materialIndex).SetColor(_materialParameterId, *_stored);
    // Clearing makes a second Restore do nothing and lets the next Invoke read the material
    // afresh.
    _stored.reset();
}

void SetMaterialPropertyPropsAction::Invoke() {
    Material& material = OwnMaterial(_renderer, *this, _materialIndex);
    // Same rule as for colours: with 1 on the material and 0.2 authored, two Invokes and one
    // Restore end at 1.
    if (!_stored) _stored = material.GetFloat(_materialParameterId);
    material.SetFloat(_materialParameterId, _value);
}
void SetMaterialPropertyPropsAction::Restore() {
    if (_stored) OwnMaterial(_renderer, *this, _materialIndex).SetFloat(_materialParameterId, *_stored);
    _stored.reset();
}

void SetMaterialPropsAction::Invoke() {
    // Unlike most actions here, this one does not search for a renderer: an empty reference means
    // that nothing happens.
    if (!renderer) return;
    const Material* before = Exchange(material);
    // The optional tells "nothing stored yet" from a stored null, which is a valid former content
    // of the slot and is put back as such.
    if (!_stored) _stored = before;
}
void SetMaterialPropsAction::Restore() {
    if (_stored && renderer) Exchange(*_stored);
    _stored.reset();
}
/// The one before may be the renderer's own copy, which has to be kept.
const Material* SetMaterialPropsAction::Exchange(const Material* by) const {
    const auto slot = static_cast<std::size_t>(materialIndex);
    std::vector<const Material*> all = renderer->Materials;
    // Grows the list if the slot lies past its end: one material and slot 2 give three entries,
    // the new ones null.
    all.resize(std::max(all.size(), slot + 1));
    const Material* before = std::exchange(all[slot], by);
    renderer->ReplaceMaterials(std::move(all));
    return before;
}

void SetMeshPropsAction::Invoke() {
    ShapeRenderer& shown = Meant(_meshFilter, *this);
    // Here null itself means that nothing is cached, so a model that was null is not put back by
    // Restore.
    if (!_cachedMesh) _cachedMesh = shown.Model;
    shown.SetModel(_mesh);
}
void SetMeshPropsAction::Restore() {
    // The exchange empties the cache in the same step, so a second Restore leaves the model alone.
    if (_cachedMesh) Meant(_meshFilter, *this).SetModel(std::exchange(_cachedMesh, nullptr));
}

void BarrelExplosionAnalytic::Invoke() {
    // The flag is set by the first call and not cleared by a Restore, so a prop that is reused
    // does not report again.
    if (!std::exchange(_isSend, true)) Analytics::BarrelExploded(barrelId);
}

}  // namespace game
