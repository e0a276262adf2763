/*
 * Plays a list of reactions one after another for a single unit. TryStart fills the queue and
 * begins the first entry; from then on status events drive it, as Success begins the next entry
 * and Failed empties the queue. The reaction objects are built once per type and reused, and their
 * events are passed on through one common event, to which the manager itself listens.
 */
#include "game/units/reactions/UnitReactionManager.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"
#include "game/units/IUnit.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/reactions/IUnitReaction.h"
#include "game/units/reactions/IUnitReactionsFactory.h"
#include "game/units/reactions/UnitReactionData.h"
#include "game/units/reactions/UnitReactionsUtility.h"

namespace game {

UnitReactionManager::UnitReactionManager(IUnitReactionsFactory* reactionsFactory, IUnit* unit)
    : _unit(unit), _reactionsFactory(reactionsFactory) {
    _reactionSwitchState.Add({this, &UnitReactionManager::ReactionStateSet});
    // Building the whole table now lets StoredSequence rely on Find without a check for null.
    for (const UnitReactionsUtility::Kind& kind : UnitReactionsUtility::Kinds()) GetReaction(kind.Reaction);
}

// ---- the unit's reactions

IUnitReaction* UnitReactionManager::Find(const std::type_info& reactionType) const {
    for (const BuiltReaction& built : _allReactions) {
        if (*built.Kind == reactionType) return built.Reaction.get();
    }
    return nullptr;
}

IUnitReaction* UnitReactionManager::GetReaction(const std::type_info& reactionType) {
    if (IUnitReaction* known = Find(reactionType)) return known;
    std::shared_ptr<IUnitReaction> built = _reactionsFactory->Build(reactionType, _unit);
    if (built == nullptr) throw InvalidOperationError("Can't build reaction " + ShortNameOf(reactionType));
    IUnitReaction* reaction = built.get();
    _allReactions.push_back({&reactionType, std::move(built)});
    reaction->SetState().Add({this, [this, reaction](SkillStatus status) { _reactionSwitchState(reaction, status); }});
    return reaction;
}

IUnitReaction* UnitReactionManager::ReactionTo(const UnitReactionData& data) {
    const std::type_info* type = UnitReactionsUtility::GetReactionType(data);
    // Data without an entry in the table is looked up by its own type, which the factory can't
    // build, so GetReaction throws and the message names that data type.
    return GetReaction(type == nullptr ? typeid(data) : *type);
}

bool UnitReactionManager::HasActive() const {
    return std::any_of(_allReactions.begin(), _allReactions.end(),
                       [](const BuiltReaction& built) { return built.Reaction->Status() == SkillStatus::Running; });
}

std::vector<IUnitReaction*> UnitReactionManager::ActiveReactions() const {
    std::vector<IUnitReaction*> active;
    for (const BuiltReaction& built : _allReactions) {
        if (built.Reaction->Status() == SkillStatus::Running) active.push_back(built.Reaction.get());
    }
    return active;
}

std::vector<IUnitReaction*> UnitReactionManager::StoredSequence() const {
    std::vector<IUnitReaction*> stored;
    for (const auto& data : _reactionsQueue) {
        const std::type_info* type = UnitReactionsUtility::GetReactionType(*data);
        if (type != nullptr) stored.push_back(Find(*type));
    }
    return stored;
}

// ---- one after the other

void UnitReactionManager::TryStart(std::span<const std::shared_ptr<UnitReactionData>> reactions) {
    // Replaces what is still waiting but doesn't interrupt a running reaction; an empty list just
    // clears the queue.
    _reactionsQueue.assign(reactions.begin(), reactions.end());
    StartNextReaction();
}

void UnitReactionManager::StartNextReaction() {
    if (_reactionsQueue.empty()) return;
    const std::shared_ptr<UnitReactionData> data = std::move(_reactionsQueue.front());
    // The entry leaves the queue before Begin, because a reaction that ends at once comes back
    // here through ReactionStateSet and must find the next entry. The local pointer keeps the data
    // alive meanwhile.
    _reactionsQueue.pop_front();
    IUnitReaction* reaction = ReactionTo(*data);
    if (reaction->HasDeathValidator()) _unit->DeathHandler()->StopDeathRequest();  // this reaction now decides on it
    reaction->Begin(data);
}

void UnitReactionManager::ReactionStateSet(IUnitReaction*, SkillStatus status) {
    // Set before the next reaction starts: when A succeeds, this stores 0, then B's Running event
    // stores 1. Done afterwards, it would overwrite that 1.
    _activeReactionsCount = status == SkillStatus::Running ? 1 : 0;
    if (status == SkillStatus::Failed) _reactionsQueue.clear();
    if (status == SkillStatus::Success) StartNextReaction();
}

void UnitReactionManager::InterruptAll() {
    _unit->Movement()->StopMove();
    // Emptied before the interruptions, so that a status event they raise finds nothing left to
    // start.
    _reactionsQueue.clear();
    // Counted by index because a listener may call GetReaction and grow the vector, which would
    // invalidate iterators.
    for (std::size_t i = 0; i < _allReactions.size(); ++i) {
        IUnitReaction* reaction = _allReactions[i].Reaction.get();
        if (reaction->Status() == SkillStatus::Running) reaction->Interrupt();
    }
}

}  // namespace game
