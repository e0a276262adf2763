// Steps that decide how a hit's victim reacts.
#include <memory>

#include "engine/loop/Clock.h"
#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/Conditions.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/damage/UnitDamageHandlersConfig.h"
#include "game/units/damage/handlers/AbstractDamageHandler.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/reactions/IUnitReactionManager.h"
#include "game/units/reactions/UnitReactionData.h"
#include "game/units/skills/IActiveSkillsManager.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/IUnitStats.h"

namespace game {
namespace {

using Known = UnitAttributesUtility;
using Kinds = DamageAttributesUtility;

/// Makes a step that has no settings.
template <class Handler> struct BuilderOf : AbstractDamageHandlerBuilder {
    // Default-constructs the step, so Handler must not need constructor arguments. A step that has
    // settings needs a builder of its own that hands itself over, as
    // InterruptModificatorHandlerBuilder does.
    std::shared_ptr<IDamageHandler> Build(IObjectResolver&) const override { return std::make_shared<Handler>(); }
};

// Clears the unit's reactions before starting the new ones. The order matters: an InterruptAll
// after TryStart would hit the new reactions too. The outcome of TryStart is not passed on, so
// callers act as if the start had worked.
void StartInstead(IUnit* unit, std::span<const std::shared_ptr<UnitReactionData>> reactions) {
    IUnitReactionManager* manager = unit->CombatManager()->ReactionManager();
    manager->InterruptAll();
    manager->TryStart(reactions);
}
// The span covers the by-value parameter and is valid only during this call. Whatever has to live
// longer must copy the shared pointer, not keep the span.
void StartInstead(IUnit* unit, std::shared_ptr<UnitReactionData> reaction) { StartInstead(unit, {&reaction, 1}); }

// ---- is the victim interrupted?

class InterruptHandler final : public LinearDamageHandler {
    std::string Name() const override { return "Try interrupt skills"; }
    // Sets the flag that the later steps read to learn whether the victim is stopped by this hit.
    // It overwrites any earlier value, so this step has to come before
    // InterruptModificatorHandler, or the override made there is lost.
    void ExecuteHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments& args) override {
        args.InterruptAttack = unit->CombatManager()->CanInterrupt(damage.TemporaryData().Priority);
    }
};
struct InterruptHandlerBuilder : BuilderOf<InterruptHandler> {
    DESCRIBED(InterruptHandlerBuilder)
};

struct InterruptModificatorHandlerBuilder : AbstractDamageHandlerBuilder {
    std::shared_ptr<IDamageHandler> Build(IObjectResolver&) const override;

    // Must be set: the step calls it without checking for null.
    std::shared_ptr<IUnitCondition> Condition;
    // Value written to InterruptAttack when the condition passes. False makes such a unit
    // withstand a hit that would have interrupted it, true lets a hit interrupt it that otherwise
    // would not.
    bool newInterruptState = false;

    DESCRIBED(InterruptModificatorHandlerBuilder)
};
class InterruptModificatorHandler final : public LinearDamageHandler {
public:
    explicit InterruptModificatorHandler(const InterruptModificatorHandlerBuilder& config) : _config(config) {}

private:
    std::string Name() const override { return "InterruptModificatorHandler"; }
    // Overrides the flag only for units that pass the condition and leaves it as it was for the
    // others. With several of these steps in a row, the last one whose condition passes decides.
    void ExecuteHandler(IUnit* unit, DamageObject&, DamageHandlerArguments& args) override {
        if (_config.Condition->IsPassed(unit)) args.InterruptAttack = _config.newInterruptState;
    }
    // A reference, not a copy: the builder must outlive each step it has built.
    const InterruptModificatorHandlerBuilder& _config;
};
std::shared_ptr<IDamageHandler> InterruptModificatorHandlerBuilder::Build(IObjectResolver&) const {
    return std::make_shared<InterruptModificatorHandler>(*this);
}

class FireDamageEventHandler final : public LinearDamageHandler {
    std::string Name() const override { return "Send take damage event to observer"; }
    // Reports only hits that interrupt the victim. A hit that was withstood leaves the state
    // untouched, so this step must run after the flag has its final value.
    void ExecuteHandler(IUnit* unit, DamageObject&, DamageHandlerArguments& args) override {
        if (args.InterruptAttack) unit->State()->ActionTriggered();
    }
};
struct FireDamageEventHandlerBuilder : BuilderOf<FireDamageEventHandler> {
    DESCRIBED(FireDamageEventHandlerBuilder)
};

class InterruptReactionsHandler final : public LinearDamageHandler {
    std::string Name() const override { return "Try interrupt reactions"; }
    void ExecuteHandler(IUnit* unit, DamageObject&, DamageHandlerArguments& args) override {
        // A unit with one of the dead attributes keeps its running reactions, since one of them
        // may be part of its death.
        if (!args.InterruptAttack || unit->State()->Attributes()->HasAny(Known::DeadAttributes)) return;
        unit->CombatManager()->ReactionManager()->InterruptAll();
    }
};
struct InterruptReactionsHandlerBuilder : BuilderOf<InterruptReactionsHandler> {
    DESCRIBED(InterruptReactionsHandlerBuilder)
};

class LaunchNextWhenInterruptHandler final : public ConditionalDamageHandler {
    std::string Name() const override { return "Is available use reactions"; }
    // A gate without any work of its own. Steps placed behind it run only for hits that interrupt,
    // so whatever must happen for each hit belongs in front of it.
    bool CanStartNextHandler(IUnit*, DamageObject&, DamageHandlerArguments& args) override {
        return args.InterruptAttack;
    }
};
struct LaunchNextWhenInterruptHandlerBuilder : BuilderOf<LaunchNextWhenInterruptHandler> {
    DESCRIBED(LaunchNextWhenInterruptHandlerBuilder)
};

// ---- what is remembered of the hit

class StoreHitDataHandler final : public LinearDamageHandler {
    std::string Name() const override { return "Store attack data"; }
    void ExecuteHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments&) override {
        // A copy, because reactions and deaths need it long after the hit has returned to the pool.
        unit->Stats()->SetLastHit(
            {std::make_shared<const DamageObject>(damage), damage.effects.deathAnimationIndex, Clock::Time()});
    }
};
struct StoreHitDataHandlerBuilder : BuilderOf<StoreHitDataHandler> {
    DESCRIBED(StoreHitDataHandlerBuilder)
};

struct UnitAttributesModificationHandlerBuilder : AbstractDamageHandlerBuilder {
    std::shared_ptr<IDamageHandler> Build(IObjectResolver&) const override;
    // The fallback keeps a step with no configured name recognizable. The built step reports this
    // same name.
    std::string Name() const override { return name.empty() ? "UnitAttributesModificator" : name; }

    std::string name;
    // Both lists may stay empty, in which case the step has nothing to change.
    std::vector<UnitAttribute> AddAttributes, RemoveAttributes;

    DESCRIBED(UnitAttributesModificationHandlerBuilder)
};
class UnitAttributesModificationHandler final : public LinearDamageHandler {
public:
    explicit UnitAttributesModificationHandler(const UnitAttributesModificationHandlerBuilder& config)
        : _config(config) {}

private:
    std::string Name() const override { return _config.Name(); }
    // Adds first and removes second, so for an attribute that is in both lists the removal has the
    // last word. The interrupt flag plays no part here: the attributes change even if the victim
    // withstands the hit.
    void ExecuteHandler(IUnit* unit, DamageObject&, DamageHandlerArguments&) override {
        unit->State()->Attributes()->TryApply(_config.AddAttributes);
        unit->State()->Attributes()->TryRemove(_config.RemoveAttributes);
    }
    // Refers to the builder's own lists, so the builder must stay alive as long as the step.
    const UnitAttributesModificationHandlerBuilder& _config;
};
std::shared_ptr<IDamageHandler> UnitAttributesModificationHandlerBuilder::Build(IObjectResolver&) const {
    return std::make_shared<UnitAttributesModificationHandler>(*this);
}

// ---- choosing the reaction

struct HitLyingUnitHandlerBuilder : AbstractDamageHandlerBuilder {
    std::shared_ptr<IDamageHandler> Build(IObjectResolver&) const override;

    // If set, a hit on a lying unit replaces its reactions with a ground hit. If not, such a hit
    // starts nothing and the current reactions go on.
    bool ProlongLyingDuration = false;

    DESCRIBED(HitLyingUnitHandlerBuilder)
};
class HitLyingUnitHandler final : public ConditionalDamageHandler {
public:
    explicit HitLyingUnitHandler(const HitLyingUnitHandlerBuilder& config) : _config(config) {}

private:
    std::string Name() const override { return "Hit lying unit handler"; }
    // Takes over only if both hold: the hit can attack lying targets and the unit is lying. The
    // chain then ends here with or without a new reaction, which keeps the steps behind it from
    // knocking down or staggering a unit that is already on the ground. In all other cases the hit
    // goes on to the next step.
    bool CanStartNextHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments&) override {
        if (!Kinds::HasAttribute(damage, Kinds::CanAttackLayingTargets) || !Known::HasAttribute(unit, Known::Laying)) {
            return true;
        }
        if (_config.ProlongLyingDuration) StartInstead(unit, std::make_shared<GroundHitReactionData>());
        return false;
    }
    const HitLyingUnitHandlerBuilder& _config;
};
std::shared_ptr<IDamageHandler> HitLyingUnitHandlerBuilder::Build(IObjectResolver&) const {
    return std::make_shared<HitLyingUnitHandler>(*this);
}

class KnockDownReactionStartHandler final : public ConditionalDamageHandler {
    std::string Name() const override { return "Knockdown start attempt"; }
    // A knockdown needs both the interrupt flag and the KnockDown attribute. When it starts, the
    // chain ends, so that no later step replaces it with a weaker reaction. If the victim
    // withstands the hit, the next step gets its turn even though the hit has the attribute.
    bool CanStartNextHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments& args) override {
        if (!args.InterruptAttack || !Kinds::HasAttribute(damage, Kinds::KnockDown)) return true;
        StartInstead(unit, std::make_shared<KnockdownReactionData>());
        return false;
    }
};
struct KnockDownReactionStartHandlerBuilder : BuilderOf<KnockDownReactionStartHandler> {
    DESCRIBED(KnockDownReactionStartHandlerBuilder)
};

class ReactionsQueueStartHandler final : public ConditionalDamageHandler {
    std::string Name() const override { return "Reactions queue"; }
    // Reactions that come with the hit take the place of the default one: the chain ends once they
    // are handed over. The interrupt flag is not looked at here, so they also start on a unit that
    // withstood the hit, unless an earlier step has ended the chain.
    bool CanStartNextHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments&) override {
        if (damage.reactions.Reactions.empty()) return true;
        // The whole list goes over in one call. Starting the entries one by one through
        // StartInstead would make each of them interrupt the one before.
        StartInstead(unit, damage.reactions.Reactions);
        return false;
    }
};
struct ReactionsQueueStartHandlerBuilder : BuilderOf<ReactionsQueueStartHandler> {
    DESCRIBED(ReactionsQueueStartHandlerBuilder)
};

const UnitAttribute Unshaken{"Unshaken"};  // for somebody who is stopped by fists, but not by bullets

class HitReactionStartHandler final : public LinearDamageHandler {
    std::string Name() const override { return "Hit or Stun effect"; }
    // The default reaction, for hits that no earlier step has answered. Players never get it, nor
    // does a unit that withstood the hit.
    void ExecuteHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments& args) override {
        if (!args.InterruptAttack || unit->IsPlayer()) return;
        // Both attributes are needed to skip the reaction: an Unshaken unit still reacts to a
        // melee hit, and a ranged hit still stops a unit that is not Unshaken.
        if (Known::HasAttribute(unit, Unshaken) && Kinds::HasAttribute(damage, Kinds::Ranged)) return;
        StartInstead(unit, std::make_shared<HitReactionData>(damage));
    }
};
struct HitReactionStartHandlerBuilder : BuilderOf<HitReactionStartHandler> {
    DESCRIBED(HitReactionStartHandlerBuilder)
};

class SetDirectionHandler final : public LinearDamageHandler {
    std::string Name() const override { return "Set direction to attacker"; }
    // Turns the victim towards whoever struck it, but only for melee hits. It checks first whether
    // the victim is free to turn and then whether there is somebody to face.
    void ExecuteHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments& args) override {
        const IActiveSkillsManager* skills = unit->CombatManager()->ActiveSkills();
        // A running skill keeps its direction unless the hit interrupts it. A unit without a
        // skills manager counts as having no running skill.
        if (!args.InterruptAttack && skills != nullptr && skills->HasRunningSkill()) return;
        if (Known::HasAttribute(unit, Known::StaticUnit) || unit->State()->InVehicle()) return;
        const IUnit* inflictor = damage.TemporaryData().Inflictor.Get();
        // The inflictor can be null, and a unit that hurt itself would be told to look at its own
        // position. DisableFacing lets a single melee hit opt out.
        if (inflictor == nullptr || inflictor == unit || Kinds::HasAttribute(damage, Kinds::DisableFacing) ||
            !Kinds::HasAttribute(damage, Kinds::Melee)) {
            return;
        }
        unit->Movement()->LookAtTarget(inflictor->Body()->Position(), true);
    }
};
struct SetDirectionHandlerBuilder : BuilderOf<SetDirectionHandler> {
    DESCRIBED(SetDirectionHandlerBuilder)
};

// Fields are listed for the three builders that have settings. The others come from BuilderOf and
// have none.
DESCRIBE(InterruptHandlerBuilder)
DESCRIBE(InterruptModificatorHandlerBuilder, Condition, newInterruptState)
DESCRIBE(FireDamageEventHandlerBuilder)
DESCRIBE(InterruptReactionsHandlerBuilder)
DESCRIBE(LaunchNextWhenInterruptHandlerBuilder)
DESCRIBE(StoreHitDataHandlerBuilder)
DESCRIBE(UnitAttributesModificationHandlerBuilder, name, AddAttributes, RemoveAttributes)
DESCRIBE(HitLyingUnitHandlerBuilder, ProlongLyingDuration)
DESCRIBE(KnockDownReactionStartHandlerBuilder)
DESCRIBE(ReactionsQueueStartHandlerBuilder)
DESCRIBE(HitReactionStartHandlerBuilder)
DESCRIBE(SetDirectionHandlerBuilder)

}  // namespace
}  // namespace game
