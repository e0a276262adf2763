// Tunes how the hero holds his weapon while you watch. Good values belong in the weapon's settings.
#include <map>
#include <string>

#include "engine/animation/Animator.h"
#include "engine/base/Errors.h"
#include "engine/base/Ref.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/controllers/AbstractIKWeaponController.h"

namespace game {
namespace {

// One error covers three cases: no hero, a weapon controller of a kind without hand adjustment
// (the cast gives null), and a controller with no adjustment in use. Callers can therefore rely on
// CurrentIKAdjust not being null.
IWeaponIKController& Hands() {
    const SceneObject* hero = Scene::FindByTag("Player");
    auto* hands =
        hero == nullptr ? nullptr : dynamic_cast<IWeaponIKController*>(hero->Get<IUnit>()->WeaponController());
    if (hands == nullptr || hands->CurrentIKAdjust() == nullptr) {
        throw InvalidOperationError("The hero holds no weapon that can be tuned");
    }
    return *hands;
}

/// The adjustment in use, for changing.
WeaponIKAdjust& AdjustOf(const IWeaponIKController& hands) {
    // First picks the settings of the current weapon, then the left or right list by the hand that
    // holds it. If the index were negative, the cast would make it huge and at() would throw
    // instead of reading outside the list.
    const WeaponIKAdjustList& list = *hands.WeaponIKAdjustList();
    WeaponIKAdjustSettings& settings =
        *list.weaponIKAdjusts.at(static_cast<std::size_t>(list.IndexOfIK(hands.CurrentWeaponIKSettings())));
    for (WeaponIKAdjust& adjust : hands.IsLeftHandedWeapon() ? settings.ikAdjustsLeft : settings.ikAdjustsRight) {
        // Compares addresses, not values, so a change made through the result reaches the very
        // object that the controller uses. Another entry with equal numbers does not match.
        if (&adjust == hands.CurrentIKAdjust()) return adjust;
    }
    throw InvalidOperationError("The weapon's settings have changed meanwhile");
}

Task<> Tune(ScriptArguments arguments) {
    // Maps each word of the script to a field of WeaponIKAdjust. Tune applies the pointer to the
    // adjustment in use, so a new part needs just one more entry here.
    static const std::map<std::string, IKOffsetTransform WeaponIKAdjust::*> Parts{
        {"weaponHand", &WeaponIKAdjust::weaponHandOffset},
        {"weaponElbow", &WeaponIKAdjust::weaponHintOffset},
        {"supportHand", &WeaponIKAdjust::supportHandOffset},
        {"supportElbow", &WeaponIKAdjust::supportHintOffset}};
    // Looked up before the weapon, so a misspelled part is reported even when the hero holds
    // nothing.
    const auto part = Parts.find(arguments.Text(0));
    if (part == Parts.end()) throw KeyNotFoundError("A grip has no part " + arguments.Text(0));
    // The numbers replace the old position and are not added to it: 0 0 0.1 given twice still
    // leaves 0.1.
    IWeaponIKController& hands = Hands();
    (AdjustOf(hands).*part->second).position = {arguments.Number(1), arguments.Number(2), arguments.Number(3)};
    // Comes after the write, so that the controller works with the new offset.
    hands.UpdateWeaponIK();
    co_return;
}
const ScriptStep s_tune{"yardGrip", "PART X Y Z",
                        "changes how the hero holds his weapon: moves his weaponHand, weaponElbow, supportHand or "
                        "supportElbow this many metres from where the animation puts it",
                        &Tune};

struct GripAnswer {
    DESCRIBED(GripAnswer)
    WeaponIKAdjustState state = WeaponIKAdjustState::Standing;
    float x = 0, y = 0, z = 0;  // of the weapon's hand: m from the head, in the axes of the body's first pose
};
DESCRIBE(GripAnswer, state, x, y, z)

GripAnswer DescribeGrip(IObjectResolver&, std::string_view) {
    // Kept between queries, so a reference made by one call is there for the next. It starts out
    // null and has to go through CreateAimAngleReference before it is used below.
    static Ref<Transform> reference;
    const IWeaponIKController& hands = Hands();
    const IUnit& hero = *hands.gameObject().Get<IUnit>();
    WeaponIKUtility::CreateAimAngleReference(hero, reference);
    const HumanBone hand = hands.IsLeftHandedWeapon() ? HumanBone::LeftHand : HumanBone::RightHand;
    // Turns the hand's place in the world into the axes of the reference, so the answer does not
    // depend on where in the yard the hero stands.
    const Vector3 at = reference->ToLocal(hero.Animator()->AnimatorController()->Bone(hand)->Position());
    return {hands.CurrentIKAdjustState(), at.x, at.y, at.z};
}
const Query s_grip{"yardGrip", "how the hero holds his weapon", &DescribeGrip};

}  // namespace
}  // namespace game
