/*
 * Runs the player's fist fighting as a coroutine: it picks a target, dashes to him if that is
 * worthwhile or else starts a usual combo on the spot, and then plays the blows. ContinueAttack
 * links the button to the sequence: a tap sets it, and the wait during a blow reads it each frame.
 * The target is kept in ComboState->ClosestTarget, which the hooks for hits and finished blows may
 * replace between blows. Those hooks use ComboState unchecked, so a combo must have been chosen
 * before they run.
 */
#include "game/units/skills/blows/KorvexLikeAttackSkill.h"

#include <algorithm>
#include <array>
#include <limits>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/body/VisualLinkService.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/player/IUnitAroundDetector.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/IUnitStats.h"

namespace game {
namespace {

bool CanBeTarget(const IUnit* unit) {
    return UnitAttributesUtility::HasAttribute(unit, UnitAttributesUtility::CanBeTarget);
}

/// Also true while getting up, when blows at standing height miss him.
bool Lies(const IUnit& unit) {
    return unit.State()->Attributes()->HasAny(
        std::array{UnitAttributesUtility::Laying, UnitAttributesUtility::StandingUp});
}

/// So that nobody dashes after an enemy flying off a roof or a quay.
bool IsOverGround(const IUnit& unit) {
    constexpr float Above = 0.5f, Deepest = 3;  // m
    constexpr std::uint32_t Ground = MaskOf(Layer::Environment, Layer::Car, Layer::Destroyable);
    RayHit hit;
    // The ray starts 0.5 m up so that ground level with his position isn't missed. Its 3.5 m
    // therefore reach ground down to 3 m below him; anything deeper counts as a fall.
    return Physics::Raycast(unit.Body()->Position() + Vector3{0, Above, 0}, {0, -1, 0}, Above + Deepest, Ground,
                            {&hit, 1}, Triggers::Ignore) > 0;
}

/// A rope between his hand and his enemy for as long as this object exists, even if the attack is interrupted.
class Rope {
public:
    Rope(const VisualLinkConfig* config, const IUnit& from, const IUnit& to)
        : _links(config == nullptr ? nullptr : Scene::FindFirst<VisualLinkService>()) {
        // Without a config, a service or one of the animators there is just no rope: _line stays
        // empty and the destructor has nothing to despawn.
        if (_links == nullptr || !from.HasAnimator() || !to.HasAnimator()) return;
        _line = _links->Spawn(from.Animator()->GetBone(HumanBone::RightHand), to.Animator()->GetBone(HumanBone::Chest),
                              *config);
    }
    // A copy would despawn the same line a second time.
    Rope(const Rope&) = delete;
    Rope& operator=(const Rope&) = delete;
    ~Rope() {
        if (_links != nullptr && _line != nullptr) _links->Despawn(_line);
    }

private:
    Ref<VisualLinkService> _links;
    std::shared_ptr<VisualLinkData> _line;
};

}  // namespace

KorvexLikeAttackSkill::KorvexLikeAttackSkill(IUnit* unit, const KorvexLikeAttackSkillModel& data,
                                             IConfigProviderService* configProvider)
    : AbstractKorvexLikeAttackSkill(unit, data, configProvider),
      _unitAroundDetector(unit->Body()->Transform()->Object().GetInChildren<IUnitAroundDetector>(true)) {}

bool KorvexLikeAttackSkill::TryContinue(ButtonState buttonState) {
    // A tap during the last blow is dropped, as no blow is left for it to request.
    if (buttonState == ButtonState::Tap && ComboState && ComboState->CanExecuteAttack()) ContinueAttack = true;
    return false;  // other skills may still react to the button
}

Routine KorvexLikeAttackSkill::SkillSequence() {
    const Ref<IUnit> target = SelectTarget();
    if (IsWorthADash(target.Get(), Data.meleeAttackDistance)) {
        co_await CloseIn(target);
    } else {
        ComboState.emplace(Data.RandomCombo(), target.Get());
        // Set whatever the distance, whereas CloseIn() sets it only if the dash has brought him
        // near enough.
        ContinueAttack = true;
    }
    // Checked after the dash, since the target may have fallen or got up meanwhile. It replaces
    // either combo chosen above. RandomLowCombo() throws on an empty list, hence the test for one.
    if (target && Lies(*target) && !Data.LowComboConfigs.empty() && DistanceTo(target.Get()) < Data.strafeDistance) {
        ComboState.emplace(Data.RandomLowCombo(), target.Get());
    }
    SetSpeedLimit(BlowSpeed);
    co_await ComboAttackSequence();
    SkillComplete();
}

Routine KorvexLikeAttackSkill::CloseIn(Ref<IUnit> target) {
    BeginDashCombo(target.Get());
    const Rope rope(Data.rope, *Unit, *target);
    if (!Data.dashAnimation.parameterName.empty() && Unit->HasAnimator()) {
        Unit->Animator()->SetTrigger(Data.dashAnimation);
    }
    for (float time = 0; time <= Data.dashMaxDuration && DistanceTo(target.Get()) > Data.meleeAttackDistance;) {
        if (!IsOverGround(*target)) break;
        const Vector3 direction = DirectionTo(target.Get());
        MoveTo(target.Get());
        time += Clock::Delta();
        co_await NextFrame{};
        // The share applies to what remains of the way, not to the whole: 0.1 s into a dash of 0.5
        // s the curve is read at 0.2, and a value of 0.3 moves him 30% of the rest in this frame.
        // A duration of 0 still allows one pass, which covers everything at once and avoids a
        // division by 0.
        const float share = Data.dashMaxDuration > 0 ? Data.dash.Evaluate(time / Data.dashMaxDuration) : 1;
        if (share <= 0 || target == nullptr) continue;
        const Vector3 here = UnitBody->Position();
        Vector3 place = GetClosestAttackPosition(target.Get(), direction);
        if (!target->State()->IsOnGround()) place.y = here.y;  // he will come down
        UnitBody->ForceMoveTo(Lerp(here, place, share));
    }
    // The dash can also end through time or missing ground, so only the distance decides. This
    // overwrites a tap made on the way.
    ContinueAttack = DistanceTo(target.Get()) < Data.meleeAttackDistance;
    Unit->Movement()->StopMove();  // or he would keep running into his enemy after the blow
    EndMove();
}

Routine KorvexLikeAttackSkill::PlayAttackAnimation(float attackDuration, bool isUnitMove) {
    const float freedom = MomentOfFreedom();
    // With a blow of 0.6 s and a grace of 0.3 s he waits up to 0.9 s for a tap. One at 0.7 s
    // switches the loop's limit back to 0.6 s and ends it at once. After the last blow there is no
    // grace.
    const float longest = attackDuration + (ComboState->CanExecuteAttack() ? Data.comboGrace : 0);
    for (float time = 0; time < (ContinueAttack ? attackDuration : longest);) {
        time += Clock::Delta();
        TryUpdateTarget();
        const Ref<IUnit> target = ComboState->ClosestTarget;
        if (target) TryStrafeToClosestEnemy(isUnitMove, target.Get());
        co_await NextFrame{};
        // Only the stick frees him early, and only from a standing blow with no next one
        // requested. Returning here also gives up the rest of the grace time.
        if (!isUnitMove && time > freedom && !ContinueAttack &&
            UnitAttributesUtility::HasAttribute(Unit, UnitAttributesUtility::ControlledByJoystick)) {
            Unit->Animator()->InterruptFullBodyLayer();  // the blow is over, so he can use his legs again
            co_return;
        }
        if (target) KeepArmsLength(target.Get());  // even if a dash still carries him forwards
        const float distance = DistanceTo(target.Get());
        // He is drawn in only between the two distances: closer there is no need, and farther away
        // he lets the target go.
        if (!target || distance <= Data.meleeAttackDistance || distance >= Data.strafeDistance) continue;
        if (!isUnitMove) {
            const Vector3 place = GetClosestAttackPosition(target.Get(), DirectionTo(target.Get()));
            // The step is capped by speed: at 2 m/s and a frame of 0.02 s he slides at most 0.04
            // m, so he doesn't jump to the place.
            UnitBody->ForceMoveTo(MoveTowards(UnitBody->Position(), place, Data.stickToTargetForce * Clock::Delta()));
        } else if (!UnitAttributesUtility::HasAttribute(Unit, UnitAttributesUtility::ControlledByJoystick)) {
            MoveTo(target.Get());
        }
    }
}

// ---- choosing the target

bool KorvexLikeAttackSkill::IsSteered() const {
    return UnitAttributesUtility::HasAttribute(Unit, UnitAttributesUtility::ControlledByJoystick);
}
float KorvexLikeAttackSkill::AngleTo(const IUnit& unit) const {
    const Vector2 stick = Unit->State()->StickDirection();
    const Vector3 ahead = IsSteered() ? Vector3{stick.x, 0, stick.y} : UnitBody->Forward();
    const Vector3 way = unit.Body()->Position() - UnitBody->Position();
    // Height is left out, so a target higher or lower doesn't seem to be farther aside.
    return Angle(ahead, Vector3{way.x, 0, way.z});
}

/// Finds the nearest foe ahead. Passers-by often stand beside a fight: they only count if he turns to them and no foe
/// is down there.
IUnit* KorvexLikeAttackSkill::FindTarget() const {
    constexpr float Turned = 60;     // degrees that count as much as 1 m of distance
    constexpr float Preferred = 3;   // m by which a passer-by must be closer than any foe
    constexpr float Standing = 2;    // m added to the distance of anyone lying down
    constexpr float AfterFight = 2;  // s; for this long he doesn't hit passers-by unless the stick points at them
    if (!_unitAroundDetector) return nullptr;
    const bool isInFight = !IsSteered() && Clock::Time() < _lastFoeHit + AfterFight;
    struct {
        IUnit* Unit = nullptr;
        float Effort = std::numeric_limits<float>::max();
    } foe, foeWhoLies, passerBy;
    for (const Ref<IUnit>& one : _unitAroundDetector->UnitsAround()) {
        if (!one || !one->IsActive() || one->State()->IsDead()) continue;
        const bool isFoe = UnitUtils::IsFoeOfHero(*one), canBeTarget = CanBeTarget(one.Get());
        if (!isFoe && (isInFight || !canBeTarget)) continue;
        // The lowest effort wins. A foe 2 m straight ahead costs 2, while one 1 m away at 90
        // degrees costs 1 + 1.5 = 2.5, so the first is chosen.
        const float effort = DistanceTo(one.Get()) + AngleTo(*one) / Turned + (UnitUtils::IsDown(*one) ? Standing : 0);
        // A foe who can't be a target is remembered only for his effort, which holds passers-by
        // back below. He himself is not returned.
        auto& best = !isFoe ? passerBy : canBeTarget ? foe : foeWhoLies;
        if (effort < best.Effort) best = {one.Get(), effort};
    }
    // With the best foe at 4, a passer-by needs less than 1. With no foe at all the right side is
    // the largest float, so whichever passer-by was found wins.
    const bool isPasserBy = passerBy.Effort + Preferred < std::min(foe.Effort, foeWhoLies.Effort);
    return isPasserBy ? passerBy.Unit : foe.Unit;
}

IUnit* KorvexLikeAttackSkill::SelectTarget() {
    constexpr float Elsewhere = 60;  // degrees
    const std::vector<Ref<IUnit>>& lastTargets = Unit->Stats()->LastAttack().targets;
    IUnit* last = lastTargets.empty() ? nullptr : lastTargets.front().Get();
    // He stays with the first target of his last attack while that is a standing foe within reach,
    // so that he doesn't switch between neighbours. Pointing the stick more than 60 degrees away
    // releases him.
    if (last != nullptr && DistanceTo(last) < Data.maxDashDistance && CanBeTarget(last) && !UnitUtils::IsDown(*last) &&
        UnitUtils::IsFoeOfHero(*last) && !(IsSteered() && AngleTo(*last) > Elsewhere)) {
        return last;
    }
    IUnit* best = FindTarget();
    IUnit* found = FoundTargets().empty() ? nullptr : FoundTargets().front().Get();
    if (found == nullptr || best == nullptr || found == best) return best;
    // The found one has priority unless he is much farther away: with a maxDashDistance of 1.5,
    // found at 3 m beats best at 2 m but loses to best at 1 m.
    return DistanceTo(found) - DistanceTo(best) <= Data.maxDashDistance ? found : best;
}

void KorvexLikeAttackSkill::TryUpdateTarget() {
    // Fills a gap only; a target who is still there is kept, even if somebody else has come
    // closer.
    if (!ComboState->ClosestTarget) ComboState->ClosestTarget = FindTarget();
}

/// If this blow has knocked the target down, the next one goes to somebody nearby who is still standing.
void KorvexLikeAttackSkill::AttackExecuted() {
    Ref<IUnit>& target = ComboState->ClosestTarget;
    // The search may yield nullptr; TryUpdateTarget() then tries again in each frame of the next
    // blow.
    if (target && UnitUtils::IsDown(*target)) target = FindTarget();
}

float KorvexLikeAttackSkill::LongestDash(const IUnit* target) const {
    if (!IsOverGround(*target)) return 0;
    // With a pursuitDistance of 4 and a maxDashDistance of 1.5, a foe allows 4 m and a passer-by
    // 1.5 m. A smaller pursuitDistance, such as the default 0, changes nothing.
    return UnitUtils::IsFoeOfHero(*target) ? std::max(Data.pursuitDistance, Data.maxDashDistance)
                                           : Data.maxDashDistance;
}

bool KorvexLikeAttackSkill::SparesPassersBy() const {
    const IUnit* target = ComboState->ClosestTarget.Get();
    return target == nullptr || UnitUtils::IsFoeOfHero(*target);
}

void KorvexLikeAttackSkill::TrySetTarget(std::span<IUnit* const> hitUnits) {
    // Noted before the early return below, because each hit on a foe must renew the time in which
    // FindTarget() ignores passers-by.
    if (std::ranges::any_of(hitUnits, [](const IUnit* hit) { return UnitUtils::IsFoeOfHero(*hit); })) {
        _lastFoeHit = Clock::Time();
    }
    Ref<IUnit>& target = ComboState->ClosestTarget;
    if (target && CanBeTarget(target.Get())) return;
    const auto first = std::find_if(hitUnits.begin(), hitUnits.end(), &CanBeTarget);
    // If nobody hit qualifies, this clears a target who no longer does, and TryUpdateTarget() can
    // look for another.
    target = first == hitUnits.end() ? nullptr : *first;
}

}  // namespace game
