#pragma once
#include <deque>
#include <vector>

#include "engine/base/Lifetime.h"
#include "game/units/reactions/IUnitReactionManager.h"

namespace game {

class IUnit;
class IUnitReactionsFactory;

/// Runs one sequence of reactions at a time. If one is interrupted, the rest is dropped.
class UnitReactionManager final : public Lifetime, public IUnitReactionManager {
public:
    UnitReactionManager(IUnitReactionsFactory* reactionsFactory, IUnit* unit);
    Event<IUnitReaction*, SkillStatus>& ReactionSwitchState() override { return _reactionSwitchState; }
    bool HasActive() const override;
    /// 1 while a reaction is running; 0 if the previous reaction started it itself.
    int ActiveReactionsAmount() const override { return _activeReactionsCount; }
    std::vector<IUnitReaction*> ActiveReactions() const override;
    std::vector<IUnitReaction*> StoredSequence() const override;
    void InterruptAll() override;
    void TryStart(std::span<const std::shared_ptr<UnitReactionData>> reactions) override;
    IUnitReaction* GetReaction(const std::type_info& reactionType) override;  // throws if it can't be made

private:
    struct BuiltReaction {
        const std::type_info* Kind;
        std::shared_ptr<IUnitReaction> Reaction;
    };
    IUnitReaction* Find(const std::type_info& reactionType) const;
    IUnitReaction* ReactionTo(const UnitReactionData& data);
    void StartNextReaction();
    void ReactionStateSet(IUnitReaction* reaction, SkillStatus status);

    Event<IUnitReaction*, SkillStatus> _reactionSwitchState;
    int _activeReactionsCount = 0;
    std::vector<BuiltReaction> _allReactions;
    std::deque<std::shared_ptr<UnitReactionData>> _reactionsQueue;
    IUnit* _unit;
    IUnitReactionsFactory* _reactionsFactory;
};

}  // namespace game
