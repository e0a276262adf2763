/*
 * Describes the general game settings and those for rating, encounters, the squad and weapons
 * against vehicles. Each list must spell the members as the header declares them, and a new member
 * stays undescribed until it is added here.
 */
#include "game/metagame/configuration/data/GameSettingsConfig.h"

namespace game {

DESCRIBE(GameSettingsConfig, SlowMotionDuration, DisallowPlayOffline, OffInternetInterval, JoystickPosition,
         PerformanceTrackingRestartPeriod, InGameEventTrackEnabled, InGameEventTrackSendPeriod,
         PerformanceTrackingPeriod)
DESCRIBE(RateUsConfig, ShowLevel, MinimalTimeBetweenShows)
DESCRIBE(EncounterMissionConfig, EncounterAcceptanceDistance, MinEncounterAppearanceDistance,
         MaxEncounterAppearanceDistance, EncounterSkipDistance, EncounterFailDistance,
         DelayBeforeSpawnNewEncounterAfterComplete)
DESCRIBE(SquadConfig, MembersAmountLimit, AttackPowerIncomeScale, ChangeEffect, AvailableToInterruptFamilies)
DESCRIBE(WeaponAgainstVehicleConfig, DamageMultiplier, IgnoreWeaponList)

}  // namespace game
