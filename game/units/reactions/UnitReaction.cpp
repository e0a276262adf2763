/*
 * Runs the life cycle that the reactions share. Begin() stores the data, applies its temporary
 * attributes and calls the derived Start(); Complete() or Interrupt() later removes them, stops
 * the coroutine and reports the result. Nothing here ends a run by time, so a derived class must
 * call Complete() itself.
 */
#include "game/units/reactions/UnitReaction.h"

#include <typeinfo>

#include "engine/base/Format.h"
#include "engine/base/TypeName.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/state/IUnitState.h"

namespace game {

UnitReaction::UnitReaction(IUnit* unit)
    : Unit(unit), CoroutineContainer(*CoroutineRunnerRoot::Instance().GetContainer()) {}
UnitReaction::~UnitReaction() { CoroutineContainer.Recycle(); }

void UnitReaction::Begin(std::shared_ptr<const UnitReactionData> data) {
    if (data == nullptr) return;
    // This must happen before the data is replaced, because RemoveAttributes() reads the list of
    // the old run.
    if (_status == SkillStatus::Running) Interrupt();
    _reactionData = std::move(data);
    StopRoutine();
    PreStart();
    // Set before Start(), which may already complete or interrupt the run.
    SetStatus(SkillStatus::Running);
    ApplyAttributes();
    Start();
}

void UnitReaction::Complete() {
    OnComplete();
    RemoveAttributes();
    StopRoutine();
    SetStatus(SkillStatus::Success);
}

void UnitReaction::Interrupt() {
    StopRoutine();
    UnitUtils::ApplyRootRotation(Unit);
    RemoveAttributes();
    OnInterrupt();
    SetStatus(SkillStatus::Failed);
}

void UnitReaction::StopRoutine() { CoroutineContainer.Stop(); }

void UnitReaction::ApplyAttributes() {
    if (!_reactionData->temporaryAttributes.empty()) {
        Unit->State()->Attributes()->TryApply(_reactionData->temporaryAttributes);
    }
}
void UnitReaction::RemoveAttributes() {
    // There is no data yet if a reaction is interrupted before its first run.
    if (_reactionData != nullptr && !_reactionData->temporaryAttributes.empty()) {
        Unit->State()->Attributes()->TryRemove(_reactionData->temporaryAttributes);
    }
}

void UnitReaction::SetStatus(SkillStatus status) {
    // Interrupting twice repeats the cleanup, but listeners hear of it once.
    if (_status == status) return;
    _status = status;
    Unit->State()->ActionTriggered();
    _setState(status);
}

std::string UnitReaction::ToString() const {
    return Format("Reaction: {0} State: {1}", ShortNameOf(typeid(*this)), NameOf(_status));
}

}  // namespace game
