/*
 * Lets ad code ask for its limits and switches without knowing where they are stored. The
 * interface just hands out values: the caller keeps the counts and times and compares them with
 * the limits.
 */
#pragma once
#include <string>
#include <vector>

#include "game/common/Ids.h"
#include "game/metagame/core/RAMLocation.h"

namespace game {

/// When ads may be shown.
class IAdConfiguration {
public:
    virtual ~IAdConfiguration() = default;
    virtual int InterstitialStartLevel() const = 0;         // completed activities
    virtual int InterstitialDelaySeconds() const = 0;       // after any ad
    virtual int InVehicleInterstitialCooldown() const = 0;  // s
    virtual int InScreenInterstitialCooldown() const = 0;   // s
    // Returned by reference, so an implementation must keep the list alive after the call; a
    // temporary would dangle.
    virtual const std::vector<std::string>& ScreensAllowToTriggerInterstitial() const = 0;
    // Separate from the list above; the interface sets no rule for a name that is in both.
    virtual const std::vector<std::string>& ScreensExceptionToTriggerInterstitial() const = 0;
    virtual int NoInterstitialFreeRAMInMb() const = 0;
    virtual RAMLocation CheckFreeRAMLocation() const = 0;
    virtual bool IsAdReadinessMonitoringEnabled() const = 0;
    virtual int CheckAdLoadedIntervalSeconds() const = 0;
    virtual int AdWatchedNumberToTriggerAdsWatchedOptimization() const = 0;
    virtual bool ShowInterstitialInBattle() const = 0;
    virtual bool ForceCallGC() const = 0;
    virtual int EncounterSkipsForInterAmount() const = 0;
    virtual float InactiveForInterDuration() const = 0;  // s
    virtual int PropsDestroysForInterAmount() const = 0;
    virtual int LootCollectsForInterAmount() const = 0;
    virtual int WeaponReloadsForInterAmount() const = 0;
    virtual int PlaytimeToStartInterstitial() const = 0;  // s
    // The one question with an argument, so the answer can differ from placement to placement.
    virtual bool IsInterstitialDisabled(InterstitialPlacementName placementName) const = 0;
    virtual float DelayToNotStartedAdCallback() const = 0;  // s
};

}  // namespace game
