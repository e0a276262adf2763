/*
 * Read-only distances and a delay that tune encounters, from their appearance to being skipped or
 * failed.
 */
#pragma once

namespace game {

class IEncounterMissionConfiguration {
public:
    virtual ~IEncounterMissionConfiguration() = default;
    virtual float EncounterAcceptanceDistance() const = 0;                // m
    // Together with the maximum below, this bounds the range of distances at which an encounter
    // appears.
    virtual float MinEncounterAppearanceDistance() const = 0;             // m
    virtual float MaxEncounterAppearanceDistance() const = 0;             // m
    virtual float EncounterSkipDistance() const = 0;                      // m
    virtual float EncounterFailDistance() const = 0;                      // m
    virtual float DelayBeforeSpawnNewEncounterAfterComplete() const = 0;  // s
};

}  // namespace game
