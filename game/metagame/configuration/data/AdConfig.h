/*
 * Holds the settings for ads: when interstitials may appear, the ids for the ad network, and the
 * shop's ad offer. These are plain values with no checks of their own, and the defaults stay in
 * force for fields that nothing sets.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "game/common/Ids.h"
#include "game/metagame/core/RAMLocation.h"

namespace game {

/// The game's account at the ad network.
struct AppLovinAdConfig {
    std::string SdkKey;
    std::string InterstitialAdUnitId;
    std::string InterstitialFallbackAdUnitId;
    std::string RewardedAdUnitId;
    std::string RewardedFallbackAdUnitId;
    bool IsVerboseLogging = false;

    DESCRIBED(AppLovinAdConfig)
};

struct AdConfig {
    int InterstitialStartLevel = 4;          // completed activities
    int PlaytimeToStartInterstitial = 0;     // s
    int InterstitialDelaySeconds = 40;       // after any ad
    // With the defaults, both cooldowns are 5 s longer than the 40 s delay after any ad.
    int InVehicleInterstitialCooldown = 45;  // s
    int InScreenInterstitialCooldown = 45;   // s
    // Screens are plain strings, so the compiler can't catch a misspelt one, unlike the typed
    // placement names below.
    std::vector<std::string> ScreensAllowToTriggerInterstitial;
    std::vector<std::string> ScreensExceptionToTriggerInterstitial;
    std::vector<InterstitialPlacementName> DisableInterstitialPlacements;
    int NoInterstitialFreeRAMInMb = 50;
    RAMLocation CheckFreeRAMLocation = RAMLocation::Device;
    bool IsAdReadinessMonitoringEnabled = true;
    int CheckAdLoadedIntervalSeconds = 5;
    int AdWatchedNumberToTriggerAdsWatchedOptimization = 43;
    bool ShowInterstitialInBattle = false;
    AppLovinAdConfig AppLovinAd;
    bool ForceCallGC = false;
    int EncounterSkipsForInterAmount = 3;
    float InactiveForInterDuration = 20;  // s
    int PropsDestroysForInterAmount = 1;
    int LootCollectsForInterAmount = 1;
    int WeaponReloadsForInterAmount = 1;
    float DelayToNotStartedAdCallback = 10;  // s

    DESCRIBED(AdConfig)
};

/// The shop's offer for watching an ad.
struct ShopAdsConfig {
    // Minutes, while the cooldowns in AdConfig are in seconds: the default 5 is 300 s.
    int CooldownMinutes = 5;
    // Must match an entry of the OfferSet for GetOfferConfig to find it.
    OfferId Offer;

    DESCRIBED(ShopAdsConfig)
};

}  // namespace game
