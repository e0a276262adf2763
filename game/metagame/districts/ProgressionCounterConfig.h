/*
 * Describes what a progression counter can count, as configuration objects read through one
 * interface. The base class keeps the common values private and offers getters only, while the
 * concrete classes add at most one filter field. ProgressionCounterFactoryHelper::Create picks the
 * running counter from the object's dynamic type, so the subclass itself carries meaning even when
 * it adds no data.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "game/common/Ids.h"
#include "game/metagame/core/MissionType.h"

namespace game {
using namespace engine;

/// Something that is counted and gives experience.
class IProgressionCounterConfig {
public:
    virtual ~IProgressionCounterConfig() = default;
    virtual ProgressionCounterId Id() const = 0;
    virtual game::SpriteAssetId SpriteAssetId() const = 0;
    virtual LocalizationId LocalizedLabelKey() const = 0;
    // Text rather than a number, and the counters in ProgressionCounters.h only pass it on: they
    // don't stop counting at it.
    virtual const std::string& MaxValue() const = 0;  // as shown
    virtual bool IsDeferredExperienceDisplay() const = 0;
};
class ProgressionCounterConfig : public IProgressionCounterConfig {
public:
    ProgressionCounterId Id() const override { return _id; }
    game::SpriteAssetId SpriteAssetId() const override { return _spriteAssetId; }
    LocalizationId LocalizedLabelKey() const override { return _localizedLabelKey; }
    const std::string& MaxValue() const override { return _maxValue; }
    bool IsDeferredExperienceDisplay() const override { return _isDeferredExperienceDisplay; }

protected:
    ProgressionCounterConfig() = default;

private:
    ProgressionCounterId _id;
    game::SpriteAssetId _spriteAssetId;
    LocalizationId _localizedLabelKey;
    std::string _maxValue;
    bool _isDeferredExperienceDisplay = false;

    DESCRIBED(ProgressionCounterConfig)
};

class CompleteMissionProgressionCounterConfig final : public ProgressionCounterConfig {
public:
    // The counter accepts only missions of exactly this family, so leaving the default counts
    // Debug missions alone.
    game::MissionFamily MissionFamily = game::MissionFamily::Debug;

    DESCRIBED(CompleteMissionProgressionCounterConfig)
};
// Has no filter of its own; its type is what leads to a KillEnemyProgressionCounter.
class KillEnemyProgressionCounterConfig final : public ProgressionCounterConfig {
    DESCRIBED(KillEnemyProgressionCounterConfig)
};
class OpenLootBoxProgressionCounterConfig final : public ProgressionCounterConfig {
public:
    game::LootBoxType LootBoxType = game::LootBoxType::Chest;

    DESCRIBED(OpenLootBoxProgressionCounterConfig)
};

struct ProgressionCounterSetConfig {
    const std::shared_ptr<IProgressionCounterConfig>& GetProgressionCounterConfig(
        ProgressionCounterId progressionCounterId) const;

    // Held by pointer to the interface, so one list can mix the subclasses without slicing them.
    std::vector<std::shared_ptr<IProgressionCounterConfig>> Items;

    DESCRIBED(ProgressionCounterSetConfig)
};

}  // namespace game
