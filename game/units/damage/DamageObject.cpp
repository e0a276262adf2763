#include "game/units/damage/DamageObject.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/common/haptics/HapticEffectPreset.h"
#include "game/units/reactions/UnitReactionData.h"

namespace game {

DESCRIBE(DamageData, Attributes, damage)
DESCRIBE(DamageEffects, slowMotion, slowMotionConfig, shakeCamera, hitAnimationIndex, deathAnimationIndex, targetBone,
         showFX, detachEffect, effect, sound, HapticEffectPreset)
DESCRIBE(DamageCollider, size, collider, forwardOffset, heightOffset)
DESCRIBE(ReactionsDataPack, Reactions)
DESCRIBE(DamageObject, attackTrigger, data, effects, collider, reactions)

namespace {

std::vector<DamageObject*>& s_free = *new std::vector<DamageObject*>;  // outlives everything that returns damage to it
int s_instantiations = 0;

}  // namespace

std::string DamageData::ToString() const {
    std::string text;
    for (const DamageAttribute& attribute : Attributes) text.append(attribute.Name()).append(" ");
    return text;
}

Vector3 DamageCollider::GetPosition(Vector3 anchorPosition, float scale, Vector3 dir) const {
    return anchorPosition + (Vector3(0, heightOffset, 0) + dir * forwardOffset) * scale;
}

Vector3 DamageCollider::GetSize(float scale) const {
    bool isSet = collider.x * collider.x + collider.y * collider.y + collider.z * collider.z >= 9.9999994e-11f;
    return isSet ? collider : Vector3(size * scale);
}

void DamageObject::Warmup(int count) {
    for (DamageObject* damage : s_free) delete damage;
    s_free.clear();
    s_free.reserve(count);
    for (int i = 0; i < count; ++i) {
        auto* damage = new DamageObject;
        damage->_isFree = true;
        s_free.push_back(damage);
    }
    s_instantiations = count;
}

int DamageObject::Instantiations() { return s_instantiations; }

DamageObject* DamageObject::Instantiate(const DamageObject* source) {
    DamageObject* damage;
    if (s_free.empty()) {
        damage = new DamageObject;
        ++s_instantiations;
    } else {
        damage = s_free.back();
        s_free.pop_back();
        damage->_isFree = false;
    }
    if (source != nullptr) damage->Init(*source);
    return damage;
}

void DamageObject::Recycle() {
    if (_isFree) {
        // Otherwise the pool would give it to two receivers.
        Log::Error("A damage object was recycled twice");
        return;
    }
    Reset();
    _isFree = true;
    s_free.push_back(this);
}

void DamageObject::Init(const DamageObject& source) {
    if (&source == this) return;
    attackTrigger = source.attackTrigger;
    data = source.data;
    effects = source.effects;
    collider = source.collider;
    reactions.Reactions.clear();
    for (const auto& reaction : source.reactions.Reactions) {
        if (reaction != nullptr) reactions.Reactions.push_back(reaction->Clone());
    }
    // Leaves out where the hit landed, which is set again each time.
    _temporaryData.Inflictor = source._temporaryData.Inflictor;
    _temporaryData.Priority = source._temporaryData.Priority;
    _temporaryData.Skill = source._temporaryData.Skill;
    _temporaryData.WeaponId = source._temporaryData.WeaponId;
}

void DamageObject::Reset() {
    attackTrigger.parameterName.clear();
    attackTrigger.parameterValue = 0;
    data.damage = 0;
    data.Attributes.clear();
    effects.slowMotionConfig.Reset();
    effects.slowMotion = false;
    effects.shakeCamera = 0;
    effects.hitAnimationIndex = effects.deathAnimationIndex = -1;
    effects.targetBone = HumanBone::Chest;
    effects.showFX = true;
    effects.detachEffect = false;
    effects.effect.tag = "hitEffect";
    effects.sound.Key.clear();
    effects.HapticEffectPreset = nullptr;
    reactions.Reactions.clear();
    _temporaryData = {};
}

}  // namespace game
