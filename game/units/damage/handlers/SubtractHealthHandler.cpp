/*
 * Takes a hit's damage from the victim's health, reports it, and decides whether the chain of
 * steps goes on. Players and all other units take separate paths, which differ in rounding,
 * feedback and the preparation for death. Both meet again in the check for reactions that validate
 * the death: if the hit carries one, no death is requested here and the chain continues, so that a
 * later step can start that reaction. The cause used in the reports is worked out from the hit's
 * attributes, where the first match wins.
 */
#include "game/units/damage/handlers/SubtractHealthHandler.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Math.h"
#include "engine/container/ObjectResolver.h"
#include "game/common/SignalBus.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/log/DevLogs.h"
#include "game/common/signals/Signals.h"
#include "game/common/statistics/Analytics.h"
#include "game/common/statistics/IGameEventTrackSystem.h"
#include "game/units/IDamagable.h"
#include "game/units/IDamagableMemory.h"
#include "game/units/IUnit.h"
#include "game/units/SkinId.h"
#include "game/units/UnitUtils.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/combat/ICombatMessagesReceiver.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/damage/ImpactEffectsSettings.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/npc/NpcController.h"
#include "game/units/reactions/IUnitReaction.h"
#include "game/units/reactions/IUnitReactionManager.h"
#include "game/units/reactions/UnitReactionsUtility.h"
#include "game/units/skills/IActiveSkillsManager.h"
#include "game/units/skills/IPassiveSkillsManager.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/HealthSystem.h"

namespace game {

DESCRIBE(SubtractHealthHandlerBuilder)

using Known = UnitAttributesUtility;
using Kinds = DamageAttributesUtility;

// The step keeps plain pointers to what it gets here and owns none of it, so the services and the
// impact settings must outlive it.
std::shared_ptr<IDamageHandler> SubtractHealthHandlerBuilder::Build(IObjectResolver& resolver) const {
    return std::make_shared<SubtractHealthHandler>(
        resolver.Resolve<SignalBus>(), resolver.Resolve<IGameEventTrackSystem>(),
        resolver.Resolve<ICombatMessagesReceiver>(),
        resolver.Resolve<IConfigProviderService>()->Get<ImpactEffectsSettings>());
}

// The damage is registered before any health is taken, so it is remembered even if the unit dies
// of it. The reference cast throws if the unit is not an IDamagable. Both helpers answer "dead",
// hence the negation: a death that was requested ends the chain.
bool SubtractHealthHandler::CanStartNextHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments&) {
    dynamic_cast<IDamagable&>(*unit).DamagableMemory()->RegisterDamage(damage);
    return unit->IsPlayer() ? !IsPlayerDeadAfterSubtract(unit, damage) : !IsEnemyDeadAfterSubtract(unit, damage);
}

// ---- the hero

bool SubtractHealthHandler::IsPlayerDeadAfterSubtract(IUnit* unit, const DamageObject& damage) {
    // Players lose only the whole part of the damage: 7.9 costs 7, and 0.9 costs nothing. The
    // message below shows what Subtract returned, not the damage asked for.
    const int taken = unit->Health()->Subtract(Truncate(damage.data.damage));
    _gameSignalBus->Fire(SubtractUnitHealthSignal{unit});
    TrySendCombatMessage(damage.TemporaryData().Inflictor.Get(), unit, taken);
    const Cause cause = GetImpactedAnalytics(damage);
    Track(unit, damage, cause);
    if (unit->Health()->CurrentHp() > 0) return false;
    // Set before the reactions are checked, so a player whose death is left to a reaction already
    // counts as dying while the chain goes on.
    unit->State()->Attributes()->TryApply(Known::Dying);
    if (HasReactionsWithDeathValidation(unit, damage)) return false;
    unit->DeathHandler()->RequestDeath(cause.Reason);
    return true;
}

// ---- everyone else

bool SubtractHealthHandler::IsEnemyDeadAfterSubtract(IUnit* unit, const DamageObject& damage) {
    // A unit with no health left is not hurt again, so it causes no second signal or message. It
    // still goes through the steps below, including the check for death.
    if (unit->Health()->CurrentHp() > 0) HurtEnemy(unit, damage);
    // Read again after HurtEnemy, because that may have taken the last of the health.
    const bool isDying = unit->Health()->CurrentHp() <= 0;
    if (isDying) MarkEnemyDying(unit, damage);
    const Cause cause = GetImpactedAnalytics(damage);
    Track(unit, damage, cause);
    // Returns false both for a survivor and for a unit whose death a reaction will decide. The
    // latter has been marked as dying and tracked by now, but is not yet reported as dead.
    if (!isDying || HasReactionsWithDeathValidation(unit, damage)) return false;
    std::string skin;
    if (unit->HasAnimator()) skin = unit->Animator()->SkinId().Text();
    Analytics::BotDead(unit->NpcController()->Role(), cause.Reason, skin);
    unit->DeathHandler()->RequestDeath("");
    return true;
}

void SubtractHealthHandler::HurtEnemy(IUnit* unit, const DamageObject& damage) {
    if (Kinds::HasAttribute(damage, Kinds::Dance)) unit->State()->Attributes()->TryApply(Known::Dance);
    IUnit* inflictor = damage.TemporaryData().Inflictor.Get();
    if (inflictor != nullptr && inflictor->IsPlayer()) {
        _impactConfig->HapticEffectSettings.Play(damage.effects.HapticEffectPreset, damage.data.damage);
    }
    // Rounds to the nearest whole number, halves to the even one: 2.5 costs 2, 3.5 costs 4 and 7.9
    // costs 8, where a player would lose 7. The haptic effect above gets the unrounded damage.
    const int amount = RoundHalfEven(damage.data.damage);
    unit->Health()->Subtract(amount);
    _gameSignalBus->Fire(SubtractUnitHealthSignal{unit});
    TrySendCombatMessage(inflictor, unit, amount);
}

void SubtractHealthHandler::MarkEnemyDying(IUnit* unit, const DamageObject& damage) {
    IUnitAttributesState& attributes = *unit->State()->Attributes();
    // Read before the skills are reset, so that the attribute can be applied again afterwards.
    // Read later, it could already reflect what the reset changed.
    const bool wasStatic = attributes.Has(Known::StaticUnit);
    ICombatManager* combat = unit->CombatManager();
    if (combat->ActiveSkills() != nullptr) combat->ActiveSkills()->Reset();
    if (combat->PassiveSkills() != nullptr) combat->PassiveSkills()->Reset();
    if (wasStatic) attributes.TryApply(Known::StaticUnit);  // a skill may have blocked it
    attributes.TryApply(Known::Dying);
    if (Kinds::HasAttribute(damage, Kinds::Melee)) attributes.TryApply(Known::DeadInMelee);
}

// ---- who decides on the death, and how it is reported

bool SubtractHealthHandler::HasReactionsWithDeathValidation(IUnit* unit, const DamageObject& damage) {
    // Such a hit kills at once, whatever reactions it carries.
    if (Kinds::HasAttribute(damage, Kinds::IgnoreDeathValidationReactions)) return false;
    IUnitReactionManager* reactions = unit->CombatManager()->ReactionManager();
    // One validating reaction is enough to hold the death back. An empty list gives false, so a
    // plain hit kills directly. Data without a reaction type is passed over; for the rest the
    // manager must know the reaction, as its result is used unchecked.
    return std::any_of(damage.reactions.Reactions.begin(), damage.reactions.Reactions.end(), [&](const auto& data) {
        const std::type_info* type = UnitReactionsUtility::GetReactionType(*data);
        return type != nullptr && reactions->GetReaction(*type)->HasDeathValidator();
    });
}

void SubtractHealthHandler::TrySendCombatMessage(IUnit* sender, IUnit* receiver, int subtractedHealth) {
    // Damage without an inflictor has nobody to credit. An amount can also round down to nothing:
    // 0.5 becomes 0 for an enemy and shows no message.
    if (sender == nullptr || subtractedHealth <= 0) return;
    _combatMessagesReceiver->BuildMessage(sender, receiver, CombatMessageType::Damage, subtractedHealth);
}

void SubtractHealthHandler::Track(IUnit* unit, const DamageObject& damage, const Cause& cause) {
    // An empty source marks a cause that is not tracked here, which covers ranged hits and the
    // unknown ones. The rest are tracked with the unrounded damage.
    if (cause.Source.empty()) return;
    _gameEventTrackSystem->TargetImpacted(UnitUtils::GetRole(unit), cause.Source, damage.data.damage);
}

// The order of the checks is the rule, since a hit can have several of these attributes. With
// Explosion and Car it is a car explosion, with Car alone a plain car hit. Ranged comes before
// Tank and Car, so a shot that also has Tank is reported by its weapon.
SubtractHealthHandler::Cause SubtractHealthHandler::GetImpactedAnalytics(const DamageObject& damage) {
    auto has = [&damage](const DamageAttribute& kind) { return Kinds::HasAttribute(damage, kind); };
    auto unknown = [&damage](std::string reason) {
        if (auto warning = DevLogs::Warning()) {
            warning.Log(Format("TargetImpacted is `{0}` damage={1} attributes={2}", reason, damage.data.damage,
                               damage.data.ToString()));
        }
        // The reason is moved only here, after the warning has used it.
        return Cause{std::move(reason), ""};
    };
    if (has(Kinds::Explosion)) {
        // The first match wins here as well: an explosion with both Tank and Car counts as the
        // tank's.
        for (const DamageAttribute* by :
             {&Kinds::VehicleWeapon, &Kinds::Tank, &Kinds::Car, &Kinds::Barrel, &Kinds::Rpg, &Kinds::Clown}) {
            if (!has(*by)) continue;
            const std::string name = std::string(by->Name()) + "Explosion";
            return {name, name};
        }
        return unknown("UnknownExplosion");
    }
    if (has(Kinds::Ranged)) return {damage.TemporaryData().WeaponId, ""};
    for (const DamageAttribute* by : {&Kinds::Tank, &Kinds::Car}) {
        if (has(*by)) return {std::string(by->Name()), std::string(by->Name())};
    }
    if (has(Kinds::Melee)) {
        const IUnit* inflictor = damage.TemporaryData().Inflictor.Get();
        return {"Melee", inflictor == nullptr ? "UnknownSource" : UnitUtils::GetRole(inflictor)};
    }
    if (has(Kinds::Drowned)) return {"Drowned", "Drowned"};
    if (has(Kinds::ForceKill)) return {"ForceKill", "KillFromScript"};
    if (has(Kinds::Tornado)) return {"Tornado", "Tornado"};
    return unknown("Unknown");
}

}  // namespace game
