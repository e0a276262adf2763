/*
 * Hands out the distances and the delay for encounter missions, each read from the game config at
 * the moment of the call and passed on unchanged.
 */
#include "game/metagame/progress/EncounterMissionConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

BINDING(EncounterMissionConfiguration) { builder.BindInterfacesTo<EncounterMissionConfiguration>(); }

float EncounterMissionConfiguration::EncounterAcceptanceDistance() const {
    return Config().EncounterMissionConfig.EncounterAcceptanceDistance;
}
// This limit and the next are read apart from each other; nothing here compares or swaps them.
float EncounterMissionConfiguration::MinEncounterAppearanceDistance() const {
    return Config().EncounterMissionConfig.MinEncounterAppearanceDistance;
}
float EncounterMissionConfiguration::MaxEncounterAppearanceDistance() const {
    return Config().EncounterMissionConfig.MaxEncounterAppearanceDistance;
}
float EncounterMissionConfiguration::EncounterSkipDistance() const {
    return Config().EncounterMissionConfig.EncounterSkipDistance;
}
float EncounterMissionConfiguration::EncounterFailDistance() const {
    return Config().EncounterMissionConfig.EncounterFailDistance;
}
// Returned as configured, without a conversion, so the caller has to use the unit of the config.
float EncounterMissionConfiguration::DelayBeforeSpawnNewEncounterAfterComplete() const {
    return Config().EncounterMissionConfig.DelayBeforeSpawnNewEncounterAfterComplete;
}

}  // namespace game
