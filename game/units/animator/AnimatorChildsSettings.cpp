/*
 * Carries out what the settings of an animation switch on a unit: camera actions, the object of a
 * bone, or a list of scene objects. The first two go from the unit to its animator and end quietly
 * when either is missing; the third needs no unit.
 */
#include "game/units/animator/AnimatorChildsSettings.h"

#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"

namespace game {

namespace {

IUnitAnimator* AnimatorOf(const IUnit* unit) { return unit == nullptr ? nullptr : unit->Animator(); }

// Runs the actions in the order of the list. A new AnimatorAction has no effect until it gets a
// line here.
void Run(const std::vector<AnimatorAction>& actions, IUnitAnimator* animator) {
    if (animator == nullptr) return;
    for (AnimatorAction action : actions) {
        if (action == AnimatorAction::ResetGameCamera) animator->SetCameraToGameState();
        if (action == AnimatorAction::CompleteCameraBlend) animator->CompleteCameraBlend();
    }
}

void SwitchBone(const std::string& name, IUnitAnimator* animator, bool on) {
    Transform* bone = animator == nullptr ? nullptr : animator->GetBone(std::string_view(name));
    // A skin may lack the named bone; then nothing is switched.
    if (bone != nullptr) bone->Object().SetActive(on);
}

void Switch(const std::vector<Ref<SceneObject>>& objects, bool on) {
    for (const Ref<SceneObject>& object : objects) {
        // Empty references are skipped, so one gap in the list doesn't stop the rest.
        if (object != nullptr) object->SetActive(on);
    }
}

}  // namespace

void AnimatorActionsSettings::Enable(IUnit* unit) { Run(EnableActions, AnimatorOf(unit)); }
void AnimatorActionsSettings::Disable(IUnit* unit) { Run(DisableActions, AnimatorOf(unit)); }
void AnimatorBoneSettings::Enable(IUnit* unit) { SwitchBone(BoneName, AnimatorOf(unit), true); }
void AnimatorBoneSettings::Disable(IUnit* unit) { SwitchBone(BoneName, AnimatorOf(unit), false); }
void AnimatorGameObjectSettings::Enable(IUnit*) { Switch(Objects, true); }
void AnimatorGameObjectSettings::Disable(IUnit*) { Switch(Objects, false); }

// These lists name every data field of the four types, so a renamed field must be renamed here
// too.
DESCRIBE(AnimatedCurveData, curve, valueScaler)
DESCRIBE(AnimatorActionsSettings, EnableActions, DisableActions, EnableEvent, DisableEvent)
DESCRIBE(AnimatorBoneSettings, BoneName, EnableEvent, DisableEvent)
DESCRIBE(AnimatorGameObjectSettings, Objects, EnableEvent, DisableEvent)

}  // namespace game
