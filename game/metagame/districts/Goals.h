/*
 * Counts matching metrics towards a target. A metric passes through ConsumeMetric, which filters
 * by type, then asks IsAccepted and finally lets TakeStep change the count. The count lives in a
 * shared GoalState, so the progress is visible at once to whoever holds that record.
 */
#pragma once
#include <memory>

#include "game/common/AssertUtils.h"
#include "game/metagame/districts/DistrictGameMetrics.h"
#include "game/metagame/districts/IGoal.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

/// Counts metrics of one kind in a saved record. The record's owner saves it.
template <class Metric> class Goal : public IGoal {
public:
    bool ConsumeMetric(const IGameMetric& metric) final {
        // The pointer form of the cast gives null for other kinds of metric, so a caller can offer
        // each metric to every goal.
        auto* counted = dynamic_cast<const Metric*>(&metric);
        if (counted == nullptr || !IsAccepted(*counted)) return false;
        TakeStep(*counted);
        return true;
    }
    int Current() const final { return _state->Current; }
    int Target() const final { return _target; }
    // Uses "at least" because counting goes on past the target: with a target of 3, a count of 4
    // is still reached.
    bool IsReached() const final { return Current() >= Target(); }

protected:
    Goal(int target, std::shared_ptr<GoalState> state)
        : _state(AssertUtils::NotNull(state, "state")), _target(target) {}
    // Overridden to narrow the count; a refused metric leaves the state untouched.
    virtual bool IsAccepted(const Metric& /*metric*/) const { return true; }
    virtual void TakeStep(const Metric& metric) = 0;
    void SetCurrent(int value) { _state->Current = value; }

private:
    std::shared_ptr<GoalState> _state;
    int _target;
};

template <class Metric> class SimpleGoal : public Goal<Metric> {
public:
    SimpleGoal(int target, std::shared_ptr<GoalState> state) : Goal<Metric>(target, std::move(state)) {}

protected:
    // The this-> is required, because the base depends on the template parameter and its members
    // are not found without it.
    void TakeStep(const Metric&) override { this->SetCurrent(this->Current() + 1); }
};

class CompleteMissionGoal final : public SimpleGoal<CompleteMissionMetric> {
public:
    using SimpleGoal::SimpleGoal;

private:
    // Missions without a reward screen do not count.
    bool IsAccepted(const CompleteMissionMetric& metric) const override { return metric.HasRewardScreen; }
};
// Keeps the default filter, so a kill counts in whichever district it happened.
class KillEnemyGoal final : public SimpleGoal<KillEnemyMetric> {
public:
    using SimpleGoal::SimpleGoal;
};
class OpenLootBoxGoal final : public SimpleGoal<OpenLootBoxMetric> {
public:
    OpenLootBoxGoal(int target, std::shared_ptr<GoalState> state, game::LootBoxType lootBoxType)
        : SimpleGoal(target, std::move(state)), _lootBoxType(lootBoxType) {}

private:
    // Other types of loot box are ignored.
    bool IsAccepted(const OpenLootBoxMetric& metric) const override { return metric.LootBoxType == _lootBoxType; }

    game::LootBoxType _lootBoxType;
};

}  // namespace game
