/*
 * Takes damage off a unit's health and settles whether the unit dies of it. CanStartNextHandler
 * records the damage and then follows one path for the hero and another for all other units. Both
 * paths subtract, signal the change, report the cause to analytics, apply Dying at zero health and
 * request death, unless one of the damage's reactions validates deaths itself. The later handlers
 * run only if no death was requested here.
 */
#include "game/Units/CoreUnit/Damage/Handlers/SubtractHealthHandler.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Math.h"
#include "engine/container/ObjectResolver.h"
#include "game/Analytic/Analytics.h"
#include "game/DefaultUtils/DebugLogs/DevLogs.h"
#include "game/DefaultUtils/SignalBus.h"
#include "game/Features/CombatMessages/ICombatMessagesReceiver.h"
#include "game/Features/GameEventTrack/IGameEventTrackSystem.h"
#include "game/GameServices/Signals/Signals.h"
#include "game/Services/ConfigProvider/ConfigProviderService.h"
#include "game/Units/CoreUnit/Animator/IUnitAnimator.h"
#include "game/Units/CoreUnit/Attributes/IUnitAttributesState.h"
#include "game/Units/CoreUnit/Combat/ICombatManager.h"
#include "game/Units/CoreUnit/Damage/DamageObject.h"
#include "game/Units/CoreUnit/Damage/ImpactEffectsSettings.h"
#include "game/Units/CoreUnit/DeathListener/IDeathHandler.h"
#include "game/Units/CoreUnit/Health/HealthSystem.h"
#include "game/Units/CoreUnit/IDamagable.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Skills/IActiveSkillsManager.h"
#include "game/Units/CoreUnit/Skills/IPassiveSkillsManager.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/CoreUnit/UnitReaction/IUnitReaction.h"
#include "game/Units/CoreUnit/UnitReaction/IUnitReactionManager.h"
#include "game/Units/CoreUnit/UnitReaction/UnitReactionsUtility.h"
#include "game/Units/CoreUnit/UnitUtils.h"
#include "game/Units/IDamagableMemory.h"
#include "game/Units/NPC/NpcController.h"
#include "game/Units/SkinId.h"

namespace game {

DESCRIBE(SubtractHealthHandlerBuilder)

using Known = UnitAttributesUtility;
using Kinds = DamageAttributesUtility;

std::shared_ptr<IDamageHandler> SubtractHealthHandlerBuilder::Build(IObjectResolver& resolver) const {
    return std::make_shared<SubtractHealthHandler>(
        resolver.Resolve<SignalBus>(), resolver.Resolve<IGameEventTrackSystem>(),
        resolver.Resolve<ICombatMessagesReceiver>(),
        resolver.Resolve<IConfigProviderService>()->Get<ImpactEffectsSettings>());
}

// A unit at zero health still lets the chain go on when a reaction is to decide about its death.
bool SubtractHealthHandler::CanStartNextHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments&) {
    // The cast is to a reference, so a unit that is not IDamagable throws std::bad_cast. Recording
    // comes first, so hits on a unit already at zero health are registered as well.
    dynamic_cast<IDamagable&>(*unit).DamagableMemory()->RegisterDamage(damage);
    return unit->IsPlayer() ? !IsPlayerDeadAfterSubtract(unit, damage) : !IsEnemyDeadAfterSubtract(unit, damage);
}

// ---- the hero

bool SubtractHealthHandler::IsPlayerDeadAfterSubtract(IUnit* unit, const DamageObject& damage) {
    // The hero's damage is cut to a whole number, so 7.9 takes 7, whereas HurtEnemy rounds. The
    // message below shows what Subtract returned, not what was asked for.
    const int taken = unit->Health()->Subtract(Truncate(damage.data.damage));
    _gameSignalBus->Fire(SubtractUnitHealthSignal{unit});
    TrySendCombatMessage(damage.TemporaryData().Inflictor.Get(), unit, taken);
    const Cause cause = GetImpactedAnalytics(damage);
    Track(unit, damage, cause);
    if (unit->Health()->CurrentHp() > 0) return false;
    // Has to come before RequestDeath, which ignores a unit that is not Dying.
    unit->State()->Attributes()->TryApply(Known::Dying);
    // Dying stays applied here, but no death is requested; that is left to the reaction.
    if (HasReactionsWithDeathValidation(unit, damage)) return false;
    unit->DeathHandler()->RequestDeath(cause.Reason);
    return true;
}

// ---- all others

bool SubtractHealthHandler::IsEnemyDeadAfterSubtract(IUnit* unit, const DamageObject& damage) {
    // A unit already at zero health loses nothing more and gets no message, yet it is still
    // marked, tracked and considered for death below.
    if (unit->Health()->CurrentHp() > 0) HurtEnemy(unit, damage);
    // Read again, because HurtEnemy has just changed it.
    const bool isDying = unit->Health()->CurrentHp() <= 0;
    if (isDying) MarkEnemyDying(unit, damage);
    const Cause cause = GetImpactedAnalytics(damage);
    Track(unit, damage, cause);
    if (!isDying || HasReactionsWithDeathValidation(unit, damage)) return false;
    std::string skin;
    if (unit->HasAnimator()) skin = unit->Animator()->SkinId().Value().value_or("");
    Analytics::BotDead(unit->NpcController()->Role(), cause.Reason, skin);
    // The cause has already gone to BotDead, and NPCDeathHandler makes no use of a reason, so none
    // is passed.
    unit->DeathHandler()->RequestDeath("");
    return true;
}

void SubtractHealthHandler::HurtEnemy(IUnit* unit, const DamageObject& damage) {
    if (Kinds::HasAttribute(damage, Kinds::Dance)) unit->State()->Attributes()->TryApply(Known::Dance);
    IUnit* inflictor = damage.TemporaryData().Inflictor.Get();
    // Haptics play only for hits that the hero lands, and their strength comes from the damage
    // before rounding.
    if (inflictor != nullptr && inflictor->IsPlayer()) {
        _impactConfig->HapticEffectSettings.Play(damage.effects.HapticEffectPreset, damage.data.damage);
    }
    // Halves go to the even neighbour: 2.5 takes 2 and 3.5 takes 4. The message shows this amount
    // even if less health was left.
    const int amount = RoundHalfEven(damage.data.damage);
    unit->Health()->Subtract(amount);
    _gameSignalBus->Fire(SubtractUnitHealthSignal{unit});
    TrySendCombatMessage(inflictor, unit, amount);
}

void SubtractHealthHandler::MarkEnemyDying(IUnit* unit, const DamageObject& damage) {
    IUnitAttributesState& attributes = *unit->State()->Attributes();
    // AbstractDeathHandler::Death reads this flag later: a laying unit that had lost StaticUnit
    // would be taken for one that lies already and would not get its death state.
    const bool wasStatic = attributes.Has(Known::StaticUnit);
    ICombatManager* combat = unit->CombatManager();
    if (combat->ActiveSkills() != nullptr) combat->ActiveSkills()->Reset();
    if (combat->PassiveSkills() != nullptr) combat->PassiveSkills()->Reset();
    if (wasStatic) attributes.TryApply(Known::StaticUnit);  // a skill may have held it
    attributes.TryApply(Known::Dying);
    if (Kinds::HasAttribute(damage, Kinds::Melee)) attributes.TryApply(Known::DeadInMelee);
}

// ---- who decides about the death, and what is told of it

bool SubtractHealthHandler::HasReactionsWithDeathValidation(IUnit* unit, const DamageObject& damage) {
    // Damage of this kind cannot be held back by a reaction, so death is requested at once.
    if (Kinds::HasAttribute(damage, Kinds::IgnoreDeathValidationReactions)) return false;
    IUnitReactionManager* reactions = unit->CombatManager()->ReactionManager();
    return std::any_of(damage.reactions.Reactions.begin(), damage.reactions.Reactions.end(), [&](const auto& data) {
        const std::type_info* type = UnitReactionsUtility::GetReactionType(*data);
        // One validating reaction is enough. Entries without a known reaction type are passed
        // over.
        return type != nullptr && reactions->GetReaction(*type)->HasDeathValidator();
    });
}

void SubtractHealthHandler::TrySendCombatMessage(IUnit* sender, IUnit* receiver, int subtractedHealth) {
    // Damage without a sender, or a hit that took nothing, shows no message.
    if (sender == nullptr || subtractedHealth <= 0) return;
    _combatMessagesReceiver->BuildMessage(sender, receiver, CombatMessageType::Damage, subtractedHealth);
}

void SubtractHealthHandler::Track(IUnit* unit, const DamageObject& damage, const Cause& cause) {
    // An empty Source means that no impact is reported. Ranged hits and unknown causes have one,
    // while their Reason still serves the death report.
    if (cause.Source.empty()) return;
    _gameEventTrackSystem->TargetImpacted(UnitUtils::GetRole(unit), cause.Source, damage.data.damage);
}

// Finds the Reason used for a death and the Source used for an impact. The first match wins, so
// the order of the checks is the order of precedence: damage marked Explosion, Ranged and Rpg
// becomes RpgExplosion, not a weapon's id.
SubtractHealthHandler::Cause SubtractHealthHandler::GetImpactedAnalytics(const DamageObject& damage) {
    auto has = [&damage](const DamageAttribute& kind) { return Kinds::HasAttribute(damage, kind); };
    auto unknown = [&damage](std::string reason) {
        // The text is put together only if there is a warning log to write to.
        if (auto warning = DevLogs::Warning()) {
            warning.Log(Format("TargetImpacted is `{0}` damage={1} attributes={2}", reason, damage.data.damage,
                               damage.data.ToString()));
        }
        // The move has to follow the logging, which still reads the reason.
        return Cause{std::move(reason), ""};
    };
    if (has(Kinds::Explosion)) {
        // Order matters here as well: an explosion marked both VehicleWeapon and Tank is reported
        // as VehicleWeaponExplosion.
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
        // The Reason is the same for all melee hits; the Source tells whose role dealt it.
        return {"Melee", inflictor == nullptr ? "UnknownSource" : UnitUtils::GetRole(inflictor)};
    }
    if (has(Kinds::Drowned)) return {"Drowned", "Drowned"};
    if (has(Kinds::ForceKill)) return {"ForceKill", "KillFromScript"};
    if (has(Kinds::Tornado)) return {"Tornado", "Tornado"};
    return unknown("Unknown");
}

}  // namespace game
