#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/configuration/IAdConfiguration.h"

namespace game {

class AdConfiguration final : public Implements<IAdConfiguration>, ConfigurationReader {
public:
    explicit AdConfiguration(IGameConfigProvider* gameConfigProvider) : ConfigurationReader(gameConfigProvider) {}

    int InterstitialStartLevel() const override;
    int InterstitialDelaySeconds() const override;
    int InVehicleInterstitialCooldown() const override;
    int InScreenInterstitialCooldown() const override;
    const std::vector<std::string>& ScreensAllowToTriggerInterstitial() const override;
    const std::vector<std::string>& ScreensExceptionToTriggerInterstitial() const override;
    int NoInterstitialFreeRAMInMb() const override;
    RAMLocation CheckFreeRAMLocation() const override;
    bool IsAdReadinessMonitoringEnabled() const override;
    int CheckAdLoadedIntervalSeconds() const override;
    int AdWatchedNumberToTriggerAdsWatchedOptimization() const override;
    bool ShowInterstitialInBattle() const override;
    bool ForceCallGC() const override;
    int EncounterSkipsForInterAmount() const override;
    float InactiveForInterDuration() const override;
    int PropsDestroysForInterAmount() const override;
    int LootCollectsForInterAmount() const override;
    int WeaponReloadsForInterAmount() const override;
    int PlaytimeToStartInterstitial() const override;
    bool IsInterstitialDisabled(InterstitialPlacementName placementName) const override;
    float DelayToNotStartedAdCallback() const override;
};

}  // namespace game
