#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/animation/HumanBone.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/audio/SoundKey.h"
#include "game/common/effects/EffectSelector.h"
#include "game/common/time/SlowMotionSettings.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/animator/HitBoxType.h"
#include "game/units/attributes/DamageAttribute.h"
#include "game/units/damage/ImpactData.h"

namespace game {
using namespace engine;

struct HapticEffectPreset;
class IActiveSkill;
class IUnit;
class UnitReactionData;

struct DamageData {
    std::vector<DamageAttribute> Attributes;
    float damage = 0;

    std::string ToString() const;  // the attributes, each followed by a space

    DESCRIBED(DamageData)
};

struct DamageEffects {
    bool slowMotion = false;
    SlowMotionSettings slowMotionConfig;  // a duration of 0: the game's own
    float shakeCamera = 0;
    int hitAnimationIndex = -1;              // -1: any
    int deathAnimationIndex = -1;            // -1: any
    HumanBone targetBone = HumanBone::Hips;  // where the effect is shown; pooled objects start with the chest
    bool showFX = true;
    bool detachEffect = false;  // shown at the body's place, and left there
    EffectSelector effect{"hitEffect"};
    SoundKey sound;
    const game::HapticEffectPreset* HapticEffectPreset = nullptr;  // nullptr or disabled: the one from the settings

    DESCRIBED(DamageEffects)
};

/// The box in which a blow looks for victims.
struct DamageCollider {
    float size = 0;       // edge of a cube, metres
    Vector3 collider{0};  // the box's edges, instead of the cube
    float forwardOffset = 0;
    float heightOffset = 0;

    Vector3 GetPosition(Vector3 anchorPosition, float scale, Vector3 dir) const;
    Vector3 GetSize(float scale) const;

    DESCRIBED(DamageCollider)
};

struct ReactionsDataPack {
    std::vector<std::shared_ptr<UnitReactionData>> Reactions;  // in the order they run

    DESCRIBED(ReactionsDataPack)
};

/// Data that belongs to a single hit.
struct DamageTemporaryData {
    Ref<IUnit> Inflictor;
    IActiveSkill* Skill = nullptr;  // the skill that dealt it
    std::optional<game::ImpactData> ImpactData;
    std::optional<game::HitBoxType> HitBoxType;
    std::string WeaponId;
    int Priority = 0;              // how strongly it can interrupt the victim's action
    bool SparesPassersBy = false;  // it is only meant for the hero's enemies
};

/// One hit. Authored ones are templates; each receiver gets its own pooled copy and returns it.
class DamageObject {
public:
    static void Warmup(int count);
    /// A pooled object, copied from the template; empty without one.
    static DamageObject* Instantiate(const DamageObject* source = nullptr);
    void Recycle();
    static int Instantiations();  // how many the pool has made

    void Init(const DamageObject& source);
    void Reset();
    DamageTemporaryData& TemporaryData() { return _temporaryData; }
    const DamageTemporaryData& TemporaryData() const { return _temporaryData; }

    AnimatorTriggerInfo attackTrigger;
    DamageData data;
    DamageEffects effects;
    DamageCollider collider;
    ReactionsDataPack reactions;

private:
    DamageTemporaryData _temporaryData;
    bool _isFree = false;

    DESCRIBED(DamageObject)
};

}  // namespace game
