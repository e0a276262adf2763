/*
 * Lists the fields of the feature settings and of a consumable's price for their type
 * descriptions. The settings form one flat record of switches, limits, delays and id lists, with
 * no logic here that relates one to another.
 */
#include "game/metagame/configuration/data/GameFeaturesConfig.h"

namespace game {

// The names must match the members exactly: MaxLODLevel here is spelled differently from
// MaxLodLevel in the performance settings. RemoveAllAmmoAfterDeath and RemoveHalfAmmoAfterDeath
// are independent fields, and the description sets no order of precedence between them.
DESCRIBE(ShopConsumablesPrice, WeaponId, Price)
DESCRIBE(GameFeaturesConfig, IsVibrationEnabled, IsSoundsEnabled, IsMusicEnabled, IsEnemyHealthBarEnabled,
         IsAdLoadingAnalyticsEnabled, IsNpcAmountOverride, IsCarAmountOverride, MaxNpcAmount, PreferNpcAmount,
         MaxCarAmount, PreferCarAmount, OverrideSceneId, FramesAmountToSpreadAiCalculations, IsFpsLimited, FpsLimit,
         IsDynamicPerformanceEnabled, IsRewardedDisabled, IsUnitsMeshDisabled, IsCarsMeshDisabled,
         IsCircleForCarEnabled, IsLod0RemovedForLowQuality, BlockEncountersDuringMissions, ReloadingIconOnCrosshair,
         IsIndicatorArrowDisabled, ShopConsumablesPrices, IsKorvexLikePreset, EnableAutoAim, RemoveAllAmmoAfterDeath,
         RemoveHalfAmmoAfterDeath, AttackersLimit, NpcHealthMultiplier, EnableVehicleDeformation, ChallengeDuration,
         AvailableMissionTagSet, DisableMissionIdSet, EnableVehicleAirControl, IsOutpostsEnabled,
         AllowAcceptChallengeInVehicle, EnableAcceptMissionCountdown, ForceSetQuality, ForcedQualityLevel,
         ChallengeRestartCooldown, CustomRateScreenEnabled, AutoAimProlongation, IsChallengeCompletionPersistent,
         MaterialRenderQueueType, FogEnabled, MaxLODLevel, PlayerSpawnPoint, DisabledFeatures, ActivitySearchStrategy,
         ActivityOfferDuration, ActivityOfferDelayOnFreePlay, ActivityOfferDelayAfterActivity,
         ActivityOfferDelayAfterOfferAccepted, ActivityOfferDelayAfterOfferSkipped, PoliceWaveId, PlayerDropEnabled,
         CityCashLimit, AcceptChallengeVehicleBanList)

}  // namespace game
