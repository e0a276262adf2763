/*
 * Carries the settings of one reaction to the code that plays it, as objects handled through a
 * common base. The concrete type of such an object is itself information: UnitReactionsUtility
 * compares it with a table to choose the reaction class, so a type without fields still has a
 * meaning. The template in the middle writes Clone for the concrete types, each of which passes
 * itself as Kind.
 */
#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/attributes/UnitAttribute.h"

namespace game {
using namespace engine;

// Pointers and references to these two are enough here, so their headers stay out of the files
// that include this one.
class DamageObject;
struct PassiveSkillModel;

/// How a hit makes its victim react. Each reaction has its own kind of data, named after it.
class UnitReactionData {
public:
    virtual ~UnitReactionData() = default;
    virtual std::shared_ptr<UnitReactionData> Clone() const = 0;
    std::string Name() const;  // "Knockdown"

    std::vector<UnitAttribute> temporaryAttributes;  // held while the reaction is running

    DESCRIBED(UnitReactionData)
};

/// Objects that a field points to are shared with the clone.
template <class Kind> class UnitReactionDataOf : public UnitReactionData {
public:
    std::shared_ptr<UnitReactionData> Clone() const override {
        // The cast is valid because Kind derives from UnitReactionDataOf<Kind>; naming another
        // class there would break it. The copy has exactly the type Kind, so a class derived
        // further from Kind would lose its own part and needs its own Clone.
        return std::make_shared<Kind>(static_cast<const Kind&>(*this));
    }
};

class HitReactionData : public UnitReactionDataOf<HitReactionData> {
public:
    HitReactionData() = default;
    explicit HitReactionData(const DamageObject& damage);

    int hitIndex = 0;
    bool disableControlDistance = true;
    bool blockDeath = false;

    DESCRIBED(HitReactionData)
};
class StunnReactionData : public UnitReactionDataOf<StunnReactionData> {
public:
    StunnReactionData() = default;
    StunnReactionData(float duration, AnimatorTriggerInfo trigger)
        : recoveryDuration(duration), stunnAnimation(std::move(trigger)) {}

    float recoveryDuration = 0;  // s
    AnimatorTriggerInfo stunnAnimation;

    DESCRIBED(StunnReactionData)
};
class GroundHitReactionData : public UnitReactionDataOf<GroundHitReactionData> {
public:
    GroundHitReactionData() = default;
    explicit GroundHitReactionData(std::shared_ptr<DamageObject> damage) : GroundHitDamage(std::move(damage)) {}

    AnimatorTriggerInfo KnockDownAnimation;
    std::shared_ptr<DamageObject> GroundHitDamage;

    DESCRIBED(GroundHitReactionData)
};
class KnockdownReactionData : public UnitReactionDataOf<KnockdownReactionData> {
public:
    Vector2 overAttacker{0};  // m/s, towards the attacker and up: he flies over him; zero: he is thrown back

    DESCRIBED(KnockdownReactionData)
};
class FallDownReactionData : public UnitReactionDataOf<FallDownReactionData> {
public:
    DESCRIBED(FallDownReactionData)
};
class StandUpReactionData : public UnitReactionDataOf<StandUpReactionData> {
public:
    StandUpReactionData() = default;
    explicit StandUpReactionData(int index) : standUpIndex(index) {}

    int standUpIndex = 0;
    float standUpDelay = 0;  // s

    DESCRIBED(StandUpReactionData)
};
class DropWeaponReactionData : public UnitReactionDataOf<DropWeaponReactionData> {
public:
    bool DestroyWeapon = false;
    Vector3 DropForce{0};
    bool DropAll = false;

    DESCRIBED(DropWeaponReactionData)
};
class AddPassiveSkillReactionData : public UnitReactionDataOf<AddPassiveSkillReactionData> {
public:
    // Borrowed: the model must outlive this object and its clones, which copy the bare pointer.
    // The game:: prefix keeps the type apart from the field of the same name.
    const game::PassiveSkillModel* PassiveSkillModel = nullptr;

    DESCRIBED(AddPassiveSkillReactionData)
};

}  // namespace game
