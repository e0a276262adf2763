// Steps for a hit's visual effects, sounds and vibration.
#include <memory>

#include "engine/container/ObjectResolver.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/configuration/IGameSettingsConfiguration.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/damage/ImpactEffectsSettings.h"
#include "game/units/damage/UnitDamageHandlersConfig.h"
#include "game/units/damage/handlers/AbstractDamageHandler.h"
#include "game/units/npc/NpcController.h"

namespace game {
namespace {

// Handles the camera shake before looking at showFX, so a hit whose effects were switched off by
// an earlier step still passes on its shake setting.
class HitEffectHandler final : public LinearDamageHandler {
    std::string Name() const override { return "Hit effect"; }
    void ExecuteHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments&) override {
        // Leaves just this step; the base class still passes the hit on.
        if (!unit->HasAnimator()) return;
        IUnitAnimator& animator = *unit->Animator();
        const DamageEffects& effects = damage.effects;
        animator.CamShake(effects.shakeCamera);
        if (!effects.showFX || effects.effect.tag.empty()) return;
        // A detached effect is shown without a bone to follow, so targetBone is ignored for it.
        if (effects.detachEffect) {
            animator.ShowHitEffect(effects.effect.tag);
        } else {
            animator.ShowHitEffect(effects.effect.tag, effects.targetBone);
        }
    }
};
struct HitEffectHandlerBuilder : AbstractDamageHandlerBuilder {
    std::shared_ptr<IDamageHandler> Build(IObjectResolver&) const override {
        return std::make_shared<HitEffectHandler>();
    }
    DESCRIBED(HitEffectHandlerBuilder)
};

// Plays the hit's sound at a point in the world instead of on the victim, so it also works for a
// victim that is already gone.
class SoundEffectHandler final : public LinearDamageHandler {
    std::string Name() const override { return "Hit sound player"; }
    void ExecuteHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments&) override {
        if (damage.effects.sound.Key.empty()) return;
        // The body is asked just while the unit exists; otherwise the stored position serves. The
        // point is raised by 1: a body at (3, 0, 5) sounds from (3, 1, 5).
        if (unit->IsExist()) _unitLastPosition = unit->Body()->Position() + Vector3{0, 1, 0};
        GlobalAudioPlayer::PlaySFXAtPosition(damage.effects.sound, _unitLastPosition);
    }
    Vector3 _unitLastPosition{0};  // where the last victim that still existed was hit
};
struct SoundEffectHandlerBuilder : AbstractDamageHandlerBuilder {
    std::shared_ptr<IDamageHandler> Build(IObjectResolver&) const override {
        return std::make_shared<SoundEffectHandler>();
    }
    DESCRIBED(SoundEffectHandlerBuilder)
};

// Slows time for hits that ask for it, if the victim has an animator and IsWorthIt agrees.
class SlowMotionEffectHandler final : public LinearDamageHandler {
public:
    explicit SlowMotionEffectHandler(const IGameSettingsConfiguration* settings) : _settings(settings) {}

private:
    std::string Name() const override { return "Slow motion effect"; }
    void ExecuteHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments&) override {
        if (!damage.effects.slowMotion || !unit->HasAnimator() ||
            !IsWorthIt(unit, damage.TemporaryData().Inflictor.Get())) {
            return;
        }
        const SlowMotionSettings& config = damage.effects.slowMotionConfig;
        // A duration of 0 means the hit brings no settings of its own, so the game-wide duration
        // is used. With any other value, the hit's whole config is passed on.
        if (config.duration != 0) {
            unit->Animator()->SlowMotion(config);
        } else {
            unit->Animator()->SlowMotion(_settings->SlowMotionDuration());
        }
    }
    /// Skips hits between NPCs of the same side, and those by nobody on an NPC.
    static bool IsWorthIt(const IUnit* unit, const IUnit* inflictor) {
        // A player as victim counts even when nobody inflicted the hit, so this comes before the
        // null check.
        if (unit->IsPlayer()) return true;
        if (inflictor == nullptr) return false;
        // The victim is an NPC by now. IsPlayer is tested first so that only an NPC inflictor is
        // asked for its NpcController.
        return inflictor->IsPlayer() || inflictor->NpcController()->Role() != unit->NpcController()->Role();
    }
    const IGameSettingsConfiguration* _settings;
};
struct SlowMotionEffectHandlerBuilder : AbstractDamageHandlerBuilder {
    std::shared_ptr<IDamageHandler> Build(IObjectResolver& resolver) const override {
        return std::make_shared<SlowMotionEffectHandler>(resolver.Resolve<IGameSettingsConfiguration>());
    }
    DESCRIBED(SlowMotionEffectHandlerBuilder)
};

struct ImpactEffectsHandlerBuilder : AbstractDamageHandlerBuilder {
    // Defined after the handler class, since make_shared needs the complete type.
    std::shared_ptr<IDamageHandler> Build(IObjectResolver& resolver) const override;

    // Read on each hit through the handler's reference, so a change also reaches handlers already
    // built.
    bool disableVibro = false;

    DESCRIBED(ImpactEffectsHandlerBuilder)
};
// Vibrates for hits on NPCs, whoever dealt them, unless the feature or this step's config turns it
// off.
class ImpactEffectsHandler final : public LinearDamageHandler {
public:
    ImpactEffectsHandler(const ImpactEffectsHandlerBuilder& config, const ImpactEffectsSettings* settings,
                         const IGameFeaturesConfiguration* features)
        : _config(config), _settings(settings), _features(features) {}

private:
    std::string Name() const override { return "Impact effects"; }
    void ExecuteHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments&) override {
        if (unit->IsPlayer() || !_features->IsVibrationEnabled() || _config.disableVibro) return;
        // Uses the damage as the earlier steps left it, so the place of this step in the chain
        // affects the strength.
        _settings->HapticEffectSettings.Play(damage.effects.HapticEffectPreset, damage.data.damage);
    }
    // Refers to the builder itself, which must therefore outlive this handler.
    const ImpactEffectsHandlerBuilder& _config;
    const ImpactEffectsSettings* _settings;
    const IGameFeaturesConfiguration* _features;
};
// Looks up the settings and features once. The handler keeps the raw pointers, so both must stay
// alive as long as it does, and the settings must not be null when a vibration is played.
std::shared_ptr<IDamageHandler> ImpactEffectsHandlerBuilder::Build(IObjectResolver& resolver) const {
    return std::make_shared<ImpactEffectsHandler>(
        *this, resolver.Resolve<IConfigProviderService>()->Get<ImpactEffectsSettings>(),
        resolver.Resolve<IGameFeaturesConfiguration>());
}

DESCRIBE(HitEffectHandlerBuilder)
DESCRIBE(SoundEffectHandlerBuilder)
DESCRIBE(SlowMotionEffectHandlerBuilder)
DESCRIBE(ImpactEffectsHandlerBuilder, disableVibro)

}  // namespace
}  // namespace game
