/*
 * Counts game metrics into a saved record and reports the experience earned for each one. A metric
 * enters through ConsumeMetric, which checks its type, asks IsAccepted whether it qualifies and
 * lets TakeStep change the count and name the reward. The template layers add to this in turn: a
 * fixed step of one, then a district filter, then the concrete classes with their own conditions.
 * Values that describe the counter come straight from the configuration, while the count lives
 * only in the shared state.
 */
#pragma once
#include <memory>

#include "game/common/AssertUtils.h"
#include "game/metagame/districts/DistrictGameMetrics.h"
#include "game/metagame/districts/IProgressionCounter.h"
#include "game/metagame/districts/ProgressionCounterConfig.h"
#include "game/metagame/state/ActivityStates.h"

namespace game {

/// Counts metrics of one kind in a saved record. The record's owner saves it. The configuration outlives it.
template <class Metric> class ProgressionCounter : public IProgressionCounter {
public:
    // Final, so subclasses vary only the two hooks below. The reward is cleared first, so a
    // rejected metric leaves 0 in it and not the caller's old value. A true result means the
    // metric was counted, even if the reward is 0.
    bool ConsumeMetric(const IGameMetric& metric, int& experienceReward) final {
        experienceReward = 0;
        auto* counted = dynamic_cast<const Metric*>(&metric);
        if (counted == nullptr || !IsAccepted(*counted)) return false;
        experienceReward = TakeStep(*counted);
        return true;
    }
    ProgressionCounterId Id() const final { return _state->Id; }
    int Current() const final { return _state->Current; }
    game::SpriteAssetId SpriteAssetId() const final { return _counterConfig.SpriteAssetId(); }
    LocalizationId LocalizedLabelKey() const final { return _counterConfig.LocalizedLabelKey(); }
    const std::string& MaxValue() const final { return _counterConfig.MaxValue(); }
    bool IsDeferredExperienceDisplay() const final { return _counterConfig.IsDeferredExperienceDisplay(); }

protected:
    // Keeps a reference to the configuration, not a copy, and shares ownership of the state alone.
    ProgressionCounter(std::shared_ptr<ProgressionCounterState> state, const IProgressionCounterConfig* counterConfig)
        : _state(AssertUtils::NotNull(state, "state")),
          _counterConfig(AssertUtils::NotNull(counterConfig, "counterConfig")) {}
    // Must stay a pure test: it runs before the step and may reject the metric. An override that
    // narrows it further should also call its base version, or the conditions of that layer are
    // lost.
    virtual bool IsAccepted(const Metric& /*metric*/) const { return true; }
    virtual int TakeStep(const Metric& metric) = 0;  // the experience for it
    // Writes to the shared record, so other holders of it see the new count at once. No upper
    // limit is applied.
    void SetCurrent(int value) { _state->Current = value; }

private:
    std::shared_ptr<ProgressionCounterState> _state;
    const IProgressionCounterConfig& _counterConfig;
};

// Adds one per accepted metric, whatever the metric holds, and pays the same experience each time.
// With Current at 4 and a reward of 10, the next accepted metric sets Current to 5 and yields 10.
template <class Metric> class SimpleProgressionCounter : public ProgressionCounter<Metric> {
protected:
    SimpleProgressionCounter(std::shared_ptr<ProgressionCounterState> state,
                             const IProgressionCounterConfig* counterConfig, int experienceReward)
        : ProgressionCounter<Metric>(std::move(state), counterConfig), _experienceReward(experienceReward) {}
    int TakeStep(const Metric&) override {
        // The explicit this-> is needed because the base class depends on the template parameter;
        // without it the compiler wouldn't look these names up there.
        this->SetCurrent(this->Current() + 1);
        return _experienceReward;
    }

private:
    int _experienceReward;
};

/// Counts events in one district, or in all of them if none is set.
template <class Metric> class DistrictProgressionCounter : public SimpleProgressionCounter<Metric> {
protected:
    DistrictProgressionCounter(std::shared_ptr<ProgressionCounterState> state,
                               const IProgressionCounterConfig* counterConfig, int experienceReward,
                               DistrictId districtId)
        : SimpleProgressionCounter<Metric>(std::move(state), counterConfig, experienceReward),
          _districtId(districtId) {}
    // A default DistrictId works as a wildcard. Otherwise the ids must be equal, so a metric from
    // another district is rejected and leaves the count as it was.
    bool IsAccepted(const Metric& metric) const override {
        return _districtId == DistrictId{} || metric.DistrictId == _districtId;
    }

private:
    DistrictId _districtId;
};

/// Counts missions that end with a reward.
class CompleteMissionProgressionCounter final : public DistrictProgressionCounter<CompleteMissionMetric> {
public:
    // The base constructor runs before _missionFamily is set, so its NotNull check on
    // counterConfig comes ahead of the dereference here.
    CompleteMissionProgressionCounter(std::shared_ptr<ProgressionCounterState> state,
                                      const CompleteMissionProgressionCounterConfig* counterConfig,
                                      int experienceReward, DistrictId districtId)
        : DistrictProgressionCounter(std::move(state), counterConfig, experienceReward, districtId),
          _missionFamily(counterConfig->MissionFamily) {}

private:
    // The qualified call runs the district test directly; an unqualified one would dispatch back
    // to this override and recurse. A mission without a reward screen isn't counted even if its
    // family and district match.
    bool IsAccepted(const CompleteMissionMetric& metric) const override {
        return DistrictProgressionCounter::IsAccepted(metric) && metric.HasRewardScreen &&
               metric.MissionFamily == _missionFamily;
    }

    MissionFamily _missionFamily;
};
// Needs no override: any kill metric that passes the district filter counts.
class KillEnemyProgressionCounter final : public DistrictProgressionCounter<KillEnemyMetric> {
public:
    KillEnemyProgressionCounter(std::shared_ptr<ProgressionCounterState> state,
                                const IProgressionCounterConfig* counterConfig, int experienceReward,
                                DistrictId districtId)
        : DistrictProgressionCounter(std::move(state), counterConfig, experienceReward, districtId) {}
};
class OpenLootBoxProgressionCounter final : public DistrictProgressionCounter<OpenLootBoxMetric> {
public:
    // As with missions, the base constructor checks counterConfig before LootBoxType is read from
    // it.
    OpenLootBoxProgressionCounter(std::shared_ptr<ProgressionCounterState> state,
                                  const OpenLootBoxProgressionCounterConfig* counterConfig, int experienceReward,
                                  DistrictId districtId)
        : DistrictProgressionCounter(std::move(state), counterConfig, experienceReward, districtId),
          _lootBoxType(counterConfig->LootBoxType) {}

private:
    bool IsAccepted(const OpenLootBoxMetric& metric) const override {
        return DistrictProgressionCounter::IsAccepted(metric) && metric.LootBoxType == _lootBoxType;
    }

    LootBoxType _lootBoxType;
};

}  // namespace game
