/*
 * Implements three passive skills: one changes the stats of active skills, one makes the unit
 * invulnerable for a while, and one makes it dance until it explodes. Each model's CreateSkill
 * builds the matching skill, which works through two hooks. EnableOnUnit subscribes to the events
 * that drive the skill, and DisableOnUnit ends those subscriptions. In between, the skills react
 * to active skills coming and going, to the unit reviving or turning into a ragdoll, or to its
 * loss of health.
 */
#include "game/units/skills/PassiveSkills.h"

#include <memory>

#include "engine/container/ObjectResolver.h"
#include "engine/loop/Waits.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/common/effects/EffectsInvoker.h"
#include "game/common/random/RandomUtility.h"
#include "game/common/routines/CoroutineExtention.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/common/signals/ISignalObservable.h"
#include "game/common/signals/Signals.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/UnitAnimatorUtility.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/npc/NpcController.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/aim/IAimTarget.h"
#include "game/units/shooting/weapon/TestWeapon.h"
#include "game/units/skills/AbstractPassiveSkill.h"
#include "game/units/skills/ActiveSkillModel.h"
#include "game/units/skills/IActiveSkill.h"
#include "game/units/skills/IActiveSkillsManager.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/HealthSystem.h"
#include "game/units/stats/ISkillStats.h"

namespace game {

// Each model lists only its own fields and names its base, which describes the inherited ones,
// such as duration.
DESCRIBE_DERIVED(SetSkillStatsPassiveSkillModel, PassiveSkillModel, modifiedSkill, applyToAllSkills, operations)
DESCRIBE_DERIVED(InvulnerabilityApplierPassiveSkillModel, PassiveSkillModel, invulnerabilityDuration, canBeReapplied,
                 triggerType, invulnerabilityEffect)
DESCRIBE_DERIVED(DancePassiveSkillModel, PassiveSkillModel, danceAnimations, musicNoteEffect, despawnEffect)

namespace {

using Known = UnitAttributesUtility;

// Compares bits, so a value can hold several flags. With Respawn = 1 and Ragdolled = 2, a trigger
// type of 3 contains both: 3 & 1 is 1 and 3 & 2 is 2.
template <class Flags> bool ContainsFlag(Flags value, Flags flag) {
    return (static_cast<int>(value) & static_cast<int>(flag)) != 0;
}

// ---- changing active skills' stats

class SetSkillStatsPassiveSkill final : public PassiveSkillOf<SetSkillStatsPassiveSkillModel> {
public:
    // Gives each operation a decorator of its own and sorts them by kind, as the two kinds are
    // attached at different ends. Whatever isn't a multiplication is treated as an addition.
    SetSkillStatsPassiveSkill(const SetSkillStatsPassiveSkillModel& model, IUnit* unit) : PassiveSkillOf(model, unit) {
        for (const StatOperationModel& operation : model.operations) {
            const bool isProduct = operation.operation == StatOperation::Multiplie;
            (isProduct ? _multiplicatedDecorators : _incrementedDecorators)
                .push_back(std::make_unique<UpdateStatsDecorator>(std::vector{operation}));
        }
    }

private:
    // Asks the unit each time, so the unit must have its combat manager by the time this skill is
    // enabled.
    IActiveSkillsManager& Skills() const { return *Unit->CombatManager()->ActiveSkills(); }

    // Skills that exist now get their modifiers right here; those that are added later get them
    // through AddedSkill.
    void EnableOnUnit() override {
        _subscriptions.Add(Skills().OnAddSkill().Subscribe({this, &SetSkillStatsPassiveSkill::AddedSkill}));
        _subscriptions.Add(Skills().OnRemoveSkill().Subscribe({this, &SetSkillStatsPassiveSkill::RemovedSkill}));
        if (Model.applyToAllSkills) {
            for (IActiveSkill* skill : Skills().AllSkills()) AddModifiers(skill);
        } else {
            // _skill may stay empty if the unit doesn't have the skill yet. AddModifiers then does
            // nothing, and AddedSkill catches up once the skill arrives.
            _skill = Model.modifiedSkill == nullptr ? nullptr : Skills().Get(*Model.modifiedSkill);
            AddModifiers(_skill.Get());
        }
    }
    void DisableOnUnit() override {
        // Comes first, so that no skill can receive modifiers while they are being taken off.
        _subscriptions.Clear();
        if (Model.applyToAllSkills) {
            for (IActiveSkill* skill : Skills().AllSkills()) RemoveModifiers(skill);
        } else {
            RemoveModifiers(_skill.Get());
        }
    }

    void AddedSkill(IActiveSkill* skill) {
        if (Model.applyToAllSkills || IsFoundAtLast(skill)) AddModifiers(skill);
    }
    void RemovedSkill(IActiveSkill* skill) {
        if (Model.applyToAllSkills || IsFoundAtLast(skill)) RemoveModifiers(skill);
    }
    /// Whether this is the modified skill, which didn't exist until now.
    bool IsFoundAtLast(IActiveSkill* skill) {
        // Once _skill is set this returns false, so the modifiers that EnableOnUnit or an earlier
        // call attached aren't attached a second time.
        if (_skill || Model.modifiedSkill == nullptr || Skills().Get(*Model.modifiedSkill) != skill) return false;
        // Remembered so that DisableOnUnit can take the modifiers off again.
        _skill = skill;
        return true;
    }

    // Gives nullptr if there is no skill or if its storage doesn't accept modifiers. AddModifiers
    // and RemoveModifiers take that to mean there is nothing to do.
    static IStatsStorageOperations* StatsOf(IActiveSkill* skill) {
        return skill == nullptr ? nullptr : dynamic_cast<IStatsStorageOperations*>(skill->StatsStorage());
    }
    void AddModifiers(IActiveSkill* skill) const {
        IStatsStorageOperations* stats = StatsOf(skill);
        if (stats == nullptr) return;
        // Additions go first and multiplications last, whatever their order in the model: a stat
        // of 10 with +5 and x2 becomes (10 + 5) * 2 = 30, not 10 * 2 + 5 = 25.
        for (const auto& decorator : _incrementedDecorators) stats->AddFirstModificator(decorator.get());
        for (const auto& decorator : _multiplicatedDecorators) stats->AddLastModificator(decorator.get());
    }
    void RemoveModifiers(IActiveSkill* skill) const {
        IStatsStorageOperations* stats = StatsOf(skill);
        if (stats == nullptr) return;
        // Modifiers are recognised by their address, so these have to be the same objects that
        // AddModifiers passed in.
        for (const auto& decorator : _incrementedDecorators) stats->RemoveModificator(decorator.get());
        for (const auto& decorator : _multiplicatedDecorators) stats->RemoveModificator(decorator.get());
    }

    Ref<IActiveSkill> _skill;
    // Made once and shared by all the storages they are attached to. They must stay alive for as
    // long as a storage may still use them.
    std::vector<std::unique_ptr<UpdateStatsDecorator>> _incrementedDecorators, _multiplicatedDecorators;
    Subscriptions _subscriptions;
};

// ---- temporary invulnerability

class InvulnerabilityApplierPassiveSkill final : public PassiveSkillOf<InvulnerabilityApplierPassiveSkillModel> {
public:
    InvulnerabilityApplierPassiveSkill(const InvulnerabilityApplierPassiveSkillModel& model, IUnit* unit)
        : PassiveSkillOf(model, unit),
          _invulnerabilityRoutine(*CoroutineRunnerRoot::Instance().GetContainer()),
          _blinkRoutine(*CoroutineRunnerRoot::Instance().GetContainer()) {}
    // The containers were borrowed from the shared runner in the constructor, so both are handed
    // back here.
    ~InvulnerabilityApplierPassiveSkill() override {
        _invulnerabilityRoutine.Recycle();
        _blinkRoutine.Recycle();
    }

private:
    void EnableOnUnit() override {
        // The two triggers are independent and can both be set. This one is skipped for a unit
        // without an animator or a ragdoll.
        if (ContainsFlag(Model.triggerType, InvulnerabilityTriggerType::Ragdolled) && Unit->HasAnimator()) {
            if (IRagdoll* ragdoll = Unit->Animator()->Ragdoll()) {
                _triggers.Add(ragdoll->OnActivate().Subscribe(
                    {this, &InvulnerabilityApplierPassiveSkill::TriggerInvulnerability}));
            }
        }
        if (ContainsFlag(Model.triggerType, InvulnerabilityTriggerType::Respawn)) {
            _triggers.Add(Unit->DeathHandler()->OnRevive().Subscribe(
                {this, &InvulnerabilityApplierPassiveSkill::TriggerInvulnerability}));
        }
    }
    // Ends the triggers only. A routine that is already running isn't stopped here; it removes the
    // attribute itself when its time is up.
    void DisableOnUnit() override { _triggers.Clear(); }

    void TriggerInvulnerability() {
        // With a duration of 3 s, a second trigger after 2 s is ignored and the invulnerability
        // ends at 3 s. With canBeReapplied the routine starts anew and ends at 5 s.
        if (_invulnerabilityRoutine.IsPlaying() && !Model.canBeReapplied) return;
        _invulnerabilityRoutine.Start(InvulnerabilityRoutine());
    }
    // Applies the attribute, starts the blinking beside it, waits, and then undoes both. The
    // renderers are collected before the wait, so the ones shown at the end are the ones that
    // blinked, even if the unit has changed its weapon since.
    Routine InvulnerabilityRoutine() {
        Unit->State()->Attributes()->TryApply(Known::Invulnerable);
        // Held by Ref because the list is used again after the wait, when some renderers may be
        // gone; the last loop checks each one.
        std::vector<Ref<Renderer>> renderers;
        if (ContainsFlag(Model.invulnerabilityEffect, InvulnerabilityEffectAnimation::Blink) && Unit->HasAnimator()) {
            for (Renderer* renderer : Unit->Animator()->ActiveRenderers()) renderers.emplace_back(renderer);
            const IWeaponController* weapons = Unit->WeaponController();
            if (weapons != nullptr && weapons->CurrentActiveWeapon() != nullptr) {  // or the weapon would seem to float
                const SceneObject& weapon = weapons->CurrentActiveWeapon()->Object();
                for (Renderer* renderer : weapon.GetAllInChildren<Renderer>()) renderers.emplace_back(renderer);
            }
            // Runs in its own container, so this routine can go on to its own wait and stop the
            // blinking afterwards.
            _blinkRoutine.Start(CoroutineExtention::BlinkCoroutine(renderers, 0, Model.invulnerabilityDuration));
        }
        co_await Seconds{Model.invulnerabilityDuration};
        Unit->State()->Attributes()->TryRemove(Known::Invulnerable);
        // Has to stop before the renderers are switched on, or another blink could hide them
        // again.
        _blinkRoutine.Stop();
        for (const Ref<Renderer>& renderer : renderers) {  // the blinking may have stopped while they were hidden
            if (renderer) renderer->SetEnabled(true);
        }
    }

    ICoroutineContainer& _invulnerabilityRoutine;
    ICoroutineContainer& _blinkRoutine;
    Subscriptions _triggers;
};

// ---- a dance to death

class DancePassiveSkill final : public PassiveSkillOf<DancePassiveSkillModel> {
public:
    DancePassiveSkill(const DancePassiveSkillModel& model, IUnit* unit, IObjectResolver& resolver)
        : PassiveSkillOf(model, unit),
          _assetDatabase(resolver.Resolve<IAssetDatabase>()),
          _gameObjectFactory(resolver.Resolve<IGameObjectFactory>()),
          _signalObservable(resolver.Resolve<ISignalObservable>()) {}

private:
    // Takes away the weapon and switches off the AI before the animation starts, so that neither
    // interferes with the dance. Listening for damage comes last and lets the dance end early.
    void EnableOnUnit() override {
        // The skill can be enabled again after an explosion, so each dance starts with a fresh
        // guard.
        _hasExploded = false;
        if (IWeaponController* weapons = Unit->WeaponController()) weapons->UnequipCurrentWeapon();
        Unit->State()->Attributes()->TryApply(Known::Dance);
        if (Unit->NpcController() != nullptr) Unit->NpcController()->SetEnableAI(false);
        if (Unit->HasAnimator()) {
            // The bool stays on until DisableOnUnit clears it; the trigger only picks which dance
            // is played.
            Unit->Animator()->SetAnimatorBool(UnitAnimatorUtility::IsDancingTriggerHash, true);
            Unit->Animator()->SetTrigger(RandomUtility::GetRandom(Model.danceAnimations));
            CreateMusicNote();
        }
        _hurt = _signalObservable->Listen<SubtractUnitHealthSignal>({this, &DancePassiveSkill::OnSubtractUnitHealth});
    }
    void DisableOnUnit() override {
        if (Unit->HasAnimator()) {
            Unit->Animator()->SetAnimatorBool(UnitAnimatorUtility::IsDancingTriggerHash, false);
        }
        // Empty if the unit has no animator or the model names no effect.
        if (_musicNote) _gameObjectFactory->Destroy(_musicNote.Get());
        // Ends before the explosion below, so that no signal sent by the kill reaches
        // OnSubtractUnitHealth.
        _hurt.End();
        // Explodes only if the time has run out, not if the skill is removed early. With a
        // duration of 10, a Lifetime of 10.02 explodes and one of 4 doesn't. A negative duration
        // is unlimited, so then only the loss of all health sets it off.
        if (Model.duration >= 0 && Lifetime() >= Model.duration) Explode();
    }

    void CreateMusicNote() {
        // The note is optional; the dance works without it.
        if (Model.musicNoteEffect.IsMissing()) return;
        _musicNote = _gameObjectFactory->Instantiate(_assetDatabase->GetGameObject(Model.musicNoteEffect),
                                                     Unit->Animator()->GetBone(HumanBone::Head));
        // Relative to the head bone, so the note moves along with the dance.
        _musicNote->GetTransform().SetLocalPosition({0, 0.5f, 0});
    }
    void OnSubtractUnitHealth(const SubtractUnitHealthSignal& signal) {
        // The signal is also sent for other units, hence the comparison. Health is read from the
        // unit itself, and anything above zero lets the dance go on.
        if (signal.Unit == Unit && Unit->Health()->CurrentHp() <= 0) Explode();
    }
    void Explode() {
        // The flag is set before the kill, because killing the unit can lead back here through the
        // health signal or DisableOnUnit. Without it, the effect and the sound could play twice.
        if (std::exchange(_hasExploded, true)) return;
        // Hides the unit before it is killed, so the effect appears in its place.
        Unit->State()->Attributes()->TryApply(Known::Invisible);
        UnitUtils::Kill(Unit);
        const IAimTarget* aim = Unit->AimTarget();
        // A unit without an aim target falls back on its body's own aim point. The effect and the
        // sound share this place.
        const Vector3 place = aim != nullptr ? aim->AimPoint() : Unit->Body()->AimPoint();
        EffectsInvoker::Request(EffectRequest(place, Model.despawnEffect.tag));
        GlobalAudioPlayer::PlaySFXAtPosition("Firework", place);
    }

    IAssetDatabase* _assetDatabase;
    IGameObjectFactory* _gameObjectFactory;
    ISignalObservable* _signalObservable;
    // Active only between EnableOnUnit and DisableOnUnit.
    Subscription _hurt;
    Ref<SceneObject> _musicNote;
    bool _hasExploded = false;
};

}  // namespace

// The resolver isn't needed, as this skill reaches everything through the unit.
std::shared_ptr<IPassiveSkill> SetSkillStatsPassiveSkillModel::CreateSkill(IUnit* unit, IObjectResolver&) const {
    return MakeShared<SetSkillStatsPassiveSkill>(*this, unit);
}
// Needs no resolver either: the routines come from the global runner and the rest from the unit.
std::shared_ptr<IPassiveSkill> InvulnerabilityApplierPassiveSkillModel::CreateSkill(IUnit* unit,
                                                                                    IObjectResolver&) const {
    return MakeShared<InvulnerabilityApplierPassiveSkill>(*this, unit);
}
// Passes the resolver on, since the dance needs assets, a factory and signals from outside the
// unit.
std::shared_ptr<IPassiveSkill> DancePassiveSkillModel::CreateSkill(IUnit* unit, IObjectResolver& resolver) const {
    return MakeShared<DancePassiveSkill>(*this, unit, resolver);
}

}  // namespace game
