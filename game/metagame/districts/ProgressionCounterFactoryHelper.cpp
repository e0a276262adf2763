/*
 * Turns a counter's configuration into the running counter that matches it, by testing the
 * configuration's dynamic type. The branches pass on the same state, reward and district and
 * differ in the class they make. A new configuration class needs a branch here, or Create throws
 * NotImplementedError for it.
 */
#include "game/metagame/districts/ProgressionCounterFactoryHelper.h"

#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"
#include "game/metagame/districts/ProgressionCounters.h"

namespace game {

std::shared_ptr<IProgressionCounter> ProgressionCounterFactoryHelper::Create(
    std::shared_ptr<ProgressionCounterState> progressionCounterState,
    const IProgressionCounterConfig* progressionCounterConfig, int experienceReward, DistrictId districtId) {
    AssertUtils::NotNull(progressionCounterState, "progressionCounterState");
    const IProgressionCounterConfig& config =
        AssertUtils::NotNull(progressionCounterConfig, "progressionCounterConfig");
    // The order of these tests is free: the three classes are final siblings, so one object can
    // match only one of them.
    if (auto* missions = dynamic_cast<const CompleteMissionProgressionCounterConfig*>(&config)) {
        return std::make_shared<CompleteMissionProgressionCounter>(progressionCounterState, missions, experienceReward,
                                                                   districtId);
    }
    if (auto* lootBoxes = dynamic_cast<const OpenLootBoxProgressionCounterConfig*>(&config)) {
        return std::make_shared<OpenLootBoxProgressionCounter>(progressionCounterState, lootBoxes, experienceReward,
                                                               districtId);
    }
    // The cast is only a test. This counter takes the plain interface, because its configuration
    // has no field of its own to read.
    if (dynamic_cast<const KillEnemyProgressionCounterConfig*>(&config)) {
        return std::make_shared<KillEnemyProgressionCounter>(progressionCounterState, &config, experienceReward,
                                                             districtId);
    }
    // typeid of a reference to a polymorphic object gives its dynamic type, so the message names
    // the concrete class and not the interface.
    throw NotImplementedError("The progression counter configuration of type " + ShortNameOf(typeid(config)) +
                              " is not supported.");
}

}  // namespace game
