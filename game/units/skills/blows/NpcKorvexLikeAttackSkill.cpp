/*
 * Runs an NPC's attack as a coroutine: find an enemy, circle him until a turn is granted, run up
 * to him and play the combo. The turn is taken in WaitForTurn() and handed back in
 * FinalizeSkill(). The poise ties the waiting to the blows: striking back grants it, light hits
 * use it up, and the first executed blow ends it.
 */
#include "game/units/skills/blows/NpcKorvexLikeAttackSkill.h"

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/common/random/RandomUtility.h"
#include "game/units/IUnit.h"
#include "game/units/animator/DangerIndicator.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/npc/IEnemySensor.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/IUnitStats.h"

namespace game {

IUnit* NpcKorvexLikeAttackSkill::SelectTarget() {
    for (const IEnemySensor* sensor : UnitBody->Transform()->Object().GetAllInChildren<IEnemySensor>(true)) {
        // The first sensor that has an enemy decides; distances aren't compared.
        if (IUnit* enemy = sensor->Enemy()) return enemy;
    }
    return nullptr;
}

bool NpcKorvexLikeAttackSkill::TryInterrupt(int priority) {
    constexpr int LightBlow = 1;
    // With a poise of 2, two light blows are ignored and the third goes to the base class. A
    // heavier one goes there at once, without using up any poise.
    if (IsUsed() && _poise > 0 && priority <= LightBlow) {
        --_poise;
        return false;
    }
    return AbstractKorvexLikeAttackSkill::TryInterrupt(priority);
}

void NpcKorvexLikeAttackSkill::FinalizeSkill() {
    _poise = 0;
    _turn.GiveBack(RandomUtility::GetRandom(Data.ownPause));
    // An attack stopped before its hit would otherwise leave the indicator partly filled.
    DangerIndicator::Show(*Unit, 0);
    Unit->Movement()->StopMove();
    AbstractKorvexLikeAttackSkill::FinalizeSkill();
}

Routine NpcKorvexLikeAttackSkill::SkillSequence() {
    const Ref<IUnit> target = SelectTarget();
    if (!target) {
        Interrupt();
        co_return;
    }
    if (Data.waitDistance > 0) co_await WaitForTurn(target);
    co_await CloseIn(target);
    SetSpeedLimit(BlowSpeed);
    co_await ComboAttackSequence();
    SkillComplete();
}

// ---- his turn

bool NpcKorvexLikeAttackSkill::WasJustHit() const {
    constexpr float Recently = 0.8f;  // s
    const LastHitData& hit = Unit->Stats()->LastHit();
    return hit.damage != nullptr && Clock::Time() - hit.time < Recently;
}

Routine NpcKorvexLikeAttackSkill::WaitForTurn(Ref<IUnit> target) {
    _turn.Join(target.Get());
    while (target) {
        const bool strikesBack = WasJustHit();
        // Asked again each frame with a newly drawn pause. A recent hit is passed on as
        // strikesBack, and only a turn taken that way grants poise.
        if (_turn.TryTake(Data.attackersAtOnce, RandomUtility::GetRandom(Data.turnPause), strikesBack)) {
            if (strikesBack) _poise = Data.poise;
            break;
        }
        CircleRound(target.Get());
        co_await NextFrame{};
    }
    // Also reached if the target has vanished. The look direction set by CircleRound() must be
    // cleared, or it would outlast the waiting.
    EndMove();
    Unit->State()->SetLookDirectionOverride(Vector2{0});
}

void NpcKorvexLikeAttackSkill::CircleRound(const IUnit* target) {
    constexpr float RunsUpFrom = 1.5f;  // m outside the ring
    // With a waitDistance of 3 m he runs straight at the enemy from beyond 4.5 m, looking where he
    // goes; nearer, he moves along the ring at BlowSpeed and faces the enemy.
    const bool isFar = DistanceTo(target) > Data.waitDistance + RunsUpFrom;
    const Vector3 toTarget = DirectionTo(target);
    const Vector2 look = Normalized(OnGround(toTarget));
    Unit->State()->SetDisableMovementInput(true);
    Unit->State()->SetIsStrafe(!isFar);
    Unit->State()->SetLookDirectionOverride(isFar ? Vector2{0} : look);
    SetSpeedLimit(isFar ? FullSpeed : BlowSpeed);
    if (isFar) {
        RunTo(target);
    } else {
        Unit->Movement()->MoveAndLook(_turn.WayOnRing(Data.waitDistance) * BlowSpeed, look);
    }
}

// ---- his blows

void NpcKorvexLikeAttackSkill::RunTo(const IUnit* target) {
    const Vector3 direction = DirectionTo(target);
    Unit->Movement()->Move(_detour.Next(UnitBody->Position(), OnGround(direction)));
}

// Runs until he is there, or until he is interrupted.
Routine NpcKorvexLikeAttackSkill::CloseIn(Ref<IUnit> target) {
    BeginDashCombo(target.Get());
    while (DistanceTo(target.Get()) > Data.meleeAttackDistance) {
        RunTo(target.Get());
        co_await NextFrame{};
    }
    EndMove();
    ContinueAttack = true;
}

Routine NpcKorvexLikeAttackSkill::PlayAttackAnimation(float attackDuration, bool isUnitMove) {
    const float hit = MomentOfHit();
    for (float time = 0; time < attackDuration;) {
        time += Clock::Delta();
        const Ref<IUnit> target = ComboState->ClosestTarget;
        if (target) TryStrafeToClosestEnemy(isUnitMove, target.Get());
        // Fills up until the blow lands: with the hit at 0.4 s it shows 0.25 after 0.1 s, and 0
        // from the hit on. A hit at 0 never gets as far as the division.
        if (target && target->IsPlayer()) DangerIndicator::Show(*Unit, time < hit ? time / hit : 0);
        co_await NextFrame{};
        if (target && DistanceTo(target.Get()) > Data.meleeAttackDistance) {
            MoveTo(target.Get());
        } else {
            Unit->Movement()->StopMove();
            if (target && !isUnitMove) KeepArmsLength(target.Get());
        }
    }
}

void NpcKorvexLikeAttackSkill::AttackExecuted() {
    _poise = 0;
    // Nobody taps for an NPC, so each blow requests the next itself.
    ContinueAttack = true;
}

}  // namespace game
