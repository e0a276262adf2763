#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Color.h"
#include "game/audio/SoundKey.h"
#include "game/common/effects/EffectPreset.h"
#include "game/units/attributes/DamageAttribute.h"
#include "game/units/damage/AbstractPropsAction.h"

namespace engine {
class Material;
class Renderer;
class RigidBody;
class ShapeRenderer;
struct ShapeModel;
}  // namespace engine

namespace game {

class DestroyableProps;
class EffectPoolableElement;
class IVehicle;
class TickableDamageDealerComponent;

// Actions of props. If a field for a target is empty, the nearest suitable object above the action is used.

/// Throws the prop up from the place where it was hit.
class AddExplosionForcePropsAction : public AbstractPropsAction {
public:
    static constexpr float ExplosionForce = 210000;      // N, for one physics step
    static constexpr float ExplosionRadius = 20;         // m
    static constexpr float ExplosionUpWardModifier = 4;  // m

    Ref<DestroyableProps> destroyable;
    void Invoke() override;

    DESCRIBED(AddExplosionForcePropsAction)
};

/// Burns the prop, which loses health at intervals.
class AddTickableDamagePropsAction : public AbstractPropsAction {
public:
    void Invoke() override;
    void Restore() override;

protected:
    void OnDisabled() override { Restore(); }

private:
    float _damage = 0;
    float _tickDelay = 1;  // s
    Ref<DestroyableProps> _target;
    Ref<TickableDamageDealerComponent> _fireDamageDealer;

    DESCRIBED(AddTickableDamagePropsAction)
};

/// Hurts and pushes everything around the prop.
class DealSplashDamagePropsAction : public AbstractPropsAction {
public:
    static constexpr int MostTargets = 512;  // colliders: each person has eleven

    void Invoke() override;
    void AfterLoad();

private:
    float _damage = 0;  // at the centre
    std::vector<DamageAttribute> _damageAttributes;
    float _splashRadius = 0;                                          // m
    float _impactValue = 0;                                           // N, at the centre
    float _carImpactValue = 0;                                        // N, at the centre
    AnimationCurve _splashImpactProgress = AnimationCurve::Linear();  // share lost between centre and radius
    Ref<Transform> _explosionTransform;
    std::uint32_t _hitLayerMask = 0;  // if 0, everything that can be hurt

    DESCRIBED(DealSplashDamagePropsAction)
};

/// Runs other actions after a delay.
class DelayPropsAction : public AbstractPropsAction {
public:
    void Invoke() override;
    void Restore() override;

protected:
    void OnDestroyed() override { _runner.Stop(); }

private:
    Routine InvokeLater();

    float _invokeDelay = 0;           // s
    float _actionsDuration = 0;       // s
    bool _resetAfterDuration = true;  // undoes them afterwards
    PropsActionSet _actions;
    Routine _runner;

    DESCRIBED(DelayPropsAction)
};

struct DestroyablePlayEffectConfig {
    bool _attachToTarget = true;
    Ref<Transform> _target;
    game::EffectPreset _effectPreset;

    void Invoke() const;  // as soon as the effect queue allows

    DESCRIBED(DestroyablePlayEffectConfig)
};
/// Plays an effect when the prop's health drops to a certain value.
struct DestroyablePropsHealthAction {
    float triggerHealthValue = 0;  // 0 to 1
    DestroyablePlayEffectConfig action;

    void TryInvoke(float newValue, float previousValue) const {
        if (newValue <= triggerHealthValue && triggerHealthValue <= previousValue) action.Invoke();
    }

    DESCRIBED(DestroyablePropsHealthAction)
};
class PlayEffectPropsAction : public AbstractPropsAction {
public:
    DestroyablePlayEffectConfig effect;
    void Invoke() override;
    void Restore() override;

private:
    Ref<EffectPoolableElement> _element;  // while it is attached

    DESCRIBED(PlayEffectPropsAction)
};

class PlaySoundPropsAction : public AbstractPropsAction {
public:
    SoundKey sound;
    Ref<Transform> soundAnchor;
    void Invoke() override;

    DESCRIBED(PlaySoundPropsAction)
};

class ReduceMaxSpeedPropsAction : public AbstractPropsAction {
public:
    float reduceRatio = 1;
    void Invoke() override { SetRatio(reduceRatio); }
    void Restore() override { SetRatio(1); }

private:
    void SetRatio(float ratio);

    DESCRIBED(ReduceMaxSpeedPropsAction)
};

class SetActiveComponentPropsAction : public AbstractPropsAction {
public:
    void Invoke() override { SetEnabledTo(_isActive); }
    void Restore() override { SetEnabledTo(!_isActive); }

private:
    void SetEnabledTo(bool isEnabled);

    Component* _component = nullptr;
    bool _isActive = false;

    DESCRIBED(SetActiveComponentPropsAction)
};

class SetActivePropsAction : public AbstractPropsAction {
public:
    bool isActive = false;
    Ref<SceneObject> props;
    void Invoke() override;

    DESCRIBED(SetActivePropsAction)
};

/// Fixes the prop in place, or lets it fall over from now on.
class SetKinematicPropsAction : public AbstractPropsAction {
public:
    bool isActive = false;
    Ref<RigidBody> target;
    void Invoke() override;

    DESCRIBED(SetKinematicPropsAction)
};

class SetMaterialColorPropsAction : public AbstractPropsAction {
public:
    void Invoke() override;
    void Restore() override;

private:
    Ref<Renderer> _renderer;
    std::string _materialParameterId = "_Color";
    Color _value;
    int _materialIndex = 0;
    std::optional<Color> _stored;

    DESCRIBED(SetMaterialColorPropsAction)
};

class SetMaterialPropertyPropsAction : public AbstractPropsAction {
public:
    void Invoke() override;
    void Restore() override;

private:
    Ref<Renderer> _renderer;
    std::string _materialParameterId = "_MatCapBrightness";
    float _value = 0;
    int _materialIndex = 0;
    std::optional<float> _stored;

    DESCRIBED(SetMaterialPropertyPropsAction)
};

class SetMaterialPropsAction : public AbstractPropsAction {
public:
    Ref<Renderer> renderer;
    const Material* material = nullptr;
    int materialIndex = 0;
    void Invoke() override;
    void Restore() override;

private:
    const Material* Exchange(const Material* by) const;

    std::optional<const Material*> _stored;

    DESCRIBED(SetMaterialPropsAction)
};

/// Changes the prop's appearance: dented, burnt out.
class SetMeshPropsAction : public AbstractPropsAction {
public:
    void Invoke() override;
    void Restore() override;

private:
    Ref<ShapeRenderer> _meshFilter;
    const ShapeModel* _mesh = nullptr;
    const ShapeModel* _cachedMesh = nullptr;

    DESCRIBED(SetMeshPropsAction)
};

/// Reports once to the statistics that a barrel exploded.
class BarrelExplosionAnalytic : public AbstractPropsAction {
public:
    std::string barrelId;
    void Invoke() override;

private:
    bool _isSend = false;

    DESCRIBED(BarrelExplosionAnalytic)
};

}  // namespace game
