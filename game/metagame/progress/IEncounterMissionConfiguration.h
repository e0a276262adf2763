#pragma once

namespace game {

class IEncounterMissionConfiguration {
public:
    virtual ~IEncounterMissionConfiguration() = default;
    virtual float EncounterAcceptanceDistance() const = 0;  // m, as the next four
    virtual float MinEncounterAppearanceDistance() const = 0;
    virtual float MaxEncounterAppearanceDistance() const = 0;
    virtual float EncounterSkipDistance() const = 0;
    virtual float EncounterFailDistance() const = 0;
    virtual float DelayBeforeSpawnNewEncounterAfterComplete() const = 0;  // s
};

}  // namespace game
