/*
 * Declares read access to the encounter mission settings; the values stay in the config and the
 * class has no fields of its own.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/progress/IEncounterMissionConfiguration.h"

namespace game {

// The second base is private by default, so Config is for the methods here and not for callers.
class EncounterMissionConfiguration final : public Implements<IEncounterMissionConfiguration>, ConfigurationReader {
public:
    explicit EncounterMissionConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    float EncounterAcceptanceDistance() const override;
    float MinEncounterAppearanceDistance() const override;
    float MaxEncounterAppearanceDistance() const override;
    float EncounterSkipDistance() const override;
    float EncounterFailDistance() const override;
    float DelayBeforeSpawnNewEncounterAfterComplete() const override;
};

}  // namespace game
