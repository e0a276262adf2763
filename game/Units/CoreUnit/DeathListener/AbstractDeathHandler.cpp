/*
 * Takes a unit from Dying to Dead and back to life. RequestDeath works only once Dying is applied;
 * Death then updates state, animator, skills and movement, fires the death signal and ends in the
 * derived class's OnDeathComplete. Revive restores health and attributes and can add a short
 * invulnerable flicker. The flicker after death and the one after revival share one routine
 * container, fetched on first use and given back by the destructor.
 */
#include "game/Units/CoreUnit/DeathListener/AbstractDeathHandler.h"

#include "engine/render/Renderer.h"
#include "game/DefaultUtils/Coroutines/CoroutineExtention.h"
#include "game/DefaultUtils/Coroutines/CoroutineRunnerRoot.h"
#include "game/DefaultUtils/SignalBus.h"
#include "game/Units/CoreUnit/Animator/IUnitAnimator.h"
#include "game/Units/CoreUnit/Attributes/IUnitAttributesState.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/Combat/ICombatManager.h"
#include "game/Units/CoreUnit/Health/HealthSystem.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Movement/IUnitMovement.h"
#include "game/Units/CoreUnit/Signals/UnitDeathSignal.h"
#include "game/Units/CoreUnit/Skills/AddAttributesModel.h"
#include "game/Units/CoreUnit/Skills/IActiveSkillsManager.h"
#include "game/Units/CoreUnit/Skills/IPassiveSkillsManager.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/CoreUnit/Stats/IUnitStats.h"
#include "game/Units/CoreUnit/UnitLayerUtility.h"
#include "game/Units/CoreUnit/UnitReaction/IUnitReactionManager.h"
#include "game/Units/UnitPreset.h"

namespace game {

namespace {

constexpr float InvulnerableSeconds = 2;

}  // namespace

AbstractDeathHandler::AbstractDeathHandler(IUnit* unit, SignalBus* signalBus) : Unit(unit), _signalBus(signalBus) {}

AbstractDeathHandler::~AbstractDeathHandler() {
    if (_flickRoutine != nullptr) _flickRoutine->Recycle();
}

// Fetched lazily, so a unit that never flickers takes no container.
ICoroutineContainer& AbstractDeathHandler::FlickRoutine() {
    if (_flickRoutine == nullptr) _flickRoutine = CoroutineRunnerRoot::Instance().GetContainer();
    return *_flickRoutine;
}

void AbstractDeathHandler::StopDeathRequest() {
    if (_deathListener != nullptr) _deathListener->Clear();
}

// Drops any pending listener before dying. Without Dying this returns early and leaves the
// listener as it is.
void AbstractDeathHandler::RequestDeath(std::string_view reason) {
    if (!UnitAttributesUtility::HasAttribute(Unit.Get(), UnitAttributesUtility::Dying)) return;
    StopDeathRequest();
    Death(reason);
}

void AbstractDeathHandler::Death(std::string_view reason) {
    using Known = UnitAttributesUtility;
    IUnitState* state = Unit->State();
    IUnitAttributesState* attributes = state->Attributes();
    // The test for Dead keeps a repeated call from running the callbacks and the signal again.
    if (!attributes->Has(Known::Dying) || attributes->Has(Known::Dead)) return;
    _onDead();
    _deathListener = nullptr;
    // A unit that already lies keeps its pose. A StaticUnit gets the death state even when it is
    // marked Laying.
    bool liesAlready = attributes->Has(Known::Laying) && !attributes->Has(Known::StaticUnit);
    if (!liesAlready && Unit->HasAnimator()) Unit->Animator()->SetDeathState(true, Unit->Stats()->LastHit().deathId);
    state->SetHealth(0);
    attributes->TryApply(Known::Dead);
    if (ICombatManager* combat = Unit->CombatManager()) {
        if (combat->ActiveSkills() != nullptr) combat->ActiveSkills()->InterruptAll();
        if (combat->ReactionManager() != nullptr) combat->ReactionManager()->InterruptAll();
    }
    Unit->Movement()->StopMove();
    Unit->Body()->SetVelocity(Vector3{0});
    UnitLayerUtility::UseSkillLayer(Unit->Body());
    // Fired after the changes above, so listeners find the unit Dead, at zero health and stopped.
    _signalBus->Fire(UnitDeathSignal{Unit.Get()});
    OnDeathComplete(reason);
}

// Gathers the attributes that the preset's passive skills add and applies them together. Skills of
// other models are skipped, and a unit without a preset gets none.
void AbstractDeathHandler::ApplySkillAttributes() {
    const UnitPreset* preset = Unit->Stats()->Preset();
    if (preset == nullptr) return;
    std::vector<UnitAttribute> all;
    for (const PassiveSkillModel* model : preset->skills.passiveSkills) {
        const auto* adds = dynamic_cast<const AddAttributesModel*>(model);
        if (adds != nullptr) all.insert(all.end(), adds->attributes.begin(), adds->attributes.end());
    }
    Unit->State()->Attributes()->TryApply(all);
}

void AbstractDeathHandler::Revive(bool immediately) {
    using Known = UnitAttributesUtility;
    IUnitAttributesState* attributes = Unit->State()->Attributes();
    if (!attributes->Has(Known::Dead)) return;
    UnitLayerUtility::RestoreLayer(Unit.Get());
    Unit->SetIsActive(true);
    Unit->Health()->Restore();
    // Clears Dead and the rest first; done after the next step, it would wipe the skill attributes
    // again.
    attributes->Reset();
    ApplySkillAttributes();
    ICombatManager* combat = Unit->CombatManager();
    if (combat != nullptr && combat->PassiveSkills() != nullptr) combat->PassiveSkills()->Refresh();
    // Ends a death flicker that is still running. Otherwise it would go on to switch off the body
    // of the revived unit and report its death as complete.
    FlickRoutine().Stop();
    if (immediately) {
        ApplySkillAttributes();  // the skills may have taken some of them away
    } else {
        // Lasts for the 2 seconds of the flicker, whose final callback removes it.
        attributes->TryApply(Known::Invulnerable);
        std::vector<Ref<Renderer>> renderers;
        if (Unit->HasAnimator()) {
            // Collected once, so renderers that become active during the flicker do not take part.
            for (Renderer* renderer : Unit->Animator()->ActiveRenderers()) renderers.emplace_back(renderer);
        }
        FlickRoutine().Start(CoroutineExtention::FlickerCoroutine(
            std::move(renderers), 0, InvulnerableSeconds,
            {this, [this] { Unit->State()->Attributes()->TryRemove(Known::Invulnerable); }}));
    }
    if (Unit->HasAnimator()) Unit->Animator()->SetDeathState(false, 0);
    _onRevive();
}

}  // namespace game
