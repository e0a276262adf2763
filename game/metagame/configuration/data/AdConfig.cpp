/*
 * Lists the fields of the ad records for the descriptions that DESCRIBED declares in the header. A
 * new field has to be added in both places to be part of its description.
 */
#include "game/metagame/configuration/data/AdConfig.h"

namespace game {

// AdConfig lists AppLovinAd as a single field; the ids inside it are described by their own
// record.
DESCRIBE(AppLovinAdConfig, SdkKey, InterstitialAdUnitId, InterstitialFallbackAdUnitId, RewardedAdUnitId,
         RewardedFallbackAdUnitId, IsVerboseLogging)
DESCRIBE(AdConfig, InterstitialStartLevel, PlaytimeToStartInterstitial, InterstitialDelaySeconds,
         InVehicleInterstitialCooldown, InScreenInterstitialCooldown, ScreensAllowToTriggerInterstitial,
         ScreensExceptionToTriggerInterstitial, DisableInterstitialPlacements, NoInterstitialFreeRAMInMb,
         CheckFreeRAMLocation, IsAdReadinessMonitoringEnabled, CheckAdLoadedIntervalSeconds,
         AdWatchedNumberToTriggerAdsWatchedOptimization, ShowInterstitialInBattle, AppLovinAd, ForceCallGC,
         EncounterSkipsForInterAmount, InactiveForInterDuration, PropsDestroysForInterAmount,
         LootCollectsForInterAmount, WeaponReloadsForInterAmount, DelayToNotStartedAdCallback)
DESCRIBE(ShopAdsConfig, CooldownMinutes, Offer)

}  // namespace game
