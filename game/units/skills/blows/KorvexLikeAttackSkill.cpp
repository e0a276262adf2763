#include "game/units/skills/blows/KorvexLikeAttackSkill.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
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

/// Between his hand and his enemy, for as long as it lives: also when somebody interrupts him.
class Rope {
public:
    Rope(const VisualLinkConfig* config, const IUnit& from, const IUnit& to)
        : _links(config == nullptr ? nullptr : Scene::FindFirst<VisualLinkService>()) {
        if (_links == nullptr || !from.HasAnimator() || !to.HasAnimator()) return;
        _line = _links->Spawn(from.Animator()->GetBone(HumanBone::RightHand), to.Animator()->GetBone(HumanBone::Chest),
                              *config);
    }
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
    if (buttonState == ButtonState::Tap && ComboState && ComboState->CanExecuteAttack()) ContinueAttack = true;
    return false;  // others may still answer to the button
}

Routine KorvexLikeAttackSkill::SkillSequence() {
    const Ref<IUnit> target = SelectTarget();
    if (target && IsDistanceForDashValid(DistanceTo(target.Get()))) {
        co_await CloseIn(target);
    } else {
        ComboState.emplace(Data.RandomCombo(), target.Get());
        ContinueAttack = true;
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
        const Vector3 direction = DirectionTo(target.Get());
        MoveTo(target.Get());
        time += Clock::Delta();
        co_await NextFrame{};
        const float share = Data.dashMaxDuration > 0 ? Data.dash.Evaluate(time / Data.dashMaxDuration) : 1;
        if (share <= 0 || target == nullptr) continue;
        UnitBody->ForceMoveTo(Lerp(UnitBody->Position(), GetClosestAttackPosition(target.Get(), direction), share));
    }
    ContinueAttack = DistanceTo(target.Get()) < Data.meleeAttackDistance;
    Unit->Movement()->StopMove();  // or he would run on after the blow, into his enemy
    EndMove();
}

Routine KorvexLikeAttackSkill::PlayAttackAnimation(float attackDuration, bool isUnitMove) {
    const float freedom = MomentOfFreedom();
    const float longest = attackDuration + (ComboState->CanExecuteAttack() ? Data.comboGrace : 0);
    for (float time = 0; time < (ContinueAttack ? attackDuration : longest);) {
        time += Clock::Delta();
        TryUpdateTarget();
        const Ref<IUnit> target = ComboState->ClosestTarget;
        if (target) TryStrafeToClosestEnemy(isUnitMove, target.Get());
        co_await NextFrame{};
        if (!isUnitMove && time > freedom && !ContinueAttack &&
            UnitAttributesUtility::HasAttribute(Unit, UnitAttributesUtility::ControlledByJoystick)) {
            Unit->Animator()->InterruptFullBodyLayer();  // it has hit or missed: his legs are his own again
            co_return;
        }
        if (target) KeepArmsLength(target.Get());  // also with the rest of a dash in his legs
        const float distance = DistanceTo(target.Get());
        if (!target || distance <= Data.meleeAttackDistance || distance >= Data.strafeDistance) continue;
        if (!isUnitMove) {
            const Vector3 place = GetClosestAttackPosition(target.Get(), DirectionTo(target.Get()));
            UnitBody->ForceMoveTo(MoveTowards(UnitBody->Position(), place, Data.stickToTargetForce * Clock::Delta()));
        } else if (!UnitAttributesUtility::HasAttribute(Unit, UnitAttributesUtility::ControlledByJoystick)) {
            MoveTo(target.Get());
        }
    }
}

// ---- whom he means

IUnit* KorvexLikeAttackSkill::ClosestUnit() const {
    return _unitAroundDetector ? _unitAroundDetector->ClosestUnit() : nullptr;
}

IUnit* KorvexLikeAttackSkill::SelectTarget() {
    const std::vector<Ref<IUnit>>& lastTargets = Unit->Stats()->LastAttack().targets;
    IUnit* last = lastTargets.empty() ? nullptr : lastTargets.front().Get();
    if (last != nullptr && DistanceTo(last) < Data.maxDashDistance && CanBeTarget(last)) return last;
    IUnit* closest = ClosestUnit();
    IUnit* found = FoundTargets().empty() ? nullptr : FoundTargets().front().Get();
    if (found == nullptr || closest == nullptr || found == closest) return closest;
    return DistanceTo(found) - DistanceTo(closest) <= Data.maxDashDistance ? found : closest;
}

void KorvexLikeAttackSkill::TryUpdateTarget() {
    if (!ComboState->ClosestTarget) ComboState->ClosestTarget = ClosestUnit();
}

void KorvexLikeAttackSkill::TrySetTarget(std::span<IUnit* const> hitUnits) {
    Ref<IUnit>& target = ComboState->ClosestTarget;
    if (target && CanBeTarget(target.Get())) return;
    const auto first = std::find_if(hitUnits.begin(), hitUnits.end(), &CanBeTarget);
    target = first == hitUnits.end() ? nullptr : *first;
}

}  // namespace game
