#include "game/metagame/configuration/AdConfiguration.h"

#include <algorithm>

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

BINDING(AdConfiguration) { builder.BindInterfacesTo<AdConfiguration>(); }

int AdConfiguration::InterstitialStartLevel() const { return Config().Ad.InterstitialStartLevel; }
int AdConfiguration::InterstitialDelaySeconds() const { return Config().Ad.InterstitialDelaySeconds; }
int AdConfiguration::InVehicleInterstitialCooldown() const { return Config().Ad.InVehicleInterstitialCooldown; }
int AdConfiguration::InScreenInterstitialCooldown() const { return Config().Ad.InScreenInterstitialCooldown; }
const std::vector<std::string>& AdConfiguration::ScreensAllowToTriggerInterstitial() const {
    return Config().Ad.ScreensAllowToTriggerInterstitial;
}
const std::vector<std::string>& AdConfiguration::ScreensExceptionToTriggerInterstitial() const {
    return Config().Ad.ScreensExceptionToTriggerInterstitial;
}
int AdConfiguration::NoInterstitialFreeRAMInMb() const { return Config().Ad.NoInterstitialFreeRAMInMb; }
RAMLocation AdConfiguration::CheckFreeRAMLocation() const { return Config().Ad.CheckFreeRAMLocation; }
bool AdConfiguration::IsAdReadinessMonitoringEnabled() const { return Config().Ad.IsAdReadinessMonitoringEnabled; }
int AdConfiguration::CheckAdLoadedIntervalSeconds() const { return Config().Ad.CheckAdLoadedIntervalSeconds; }
int AdConfiguration::AdWatchedNumberToTriggerAdsWatchedOptimization() const {
    return Config().Ad.AdWatchedNumberToTriggerAdsWatchedOptimization;
}
bool AdConfiguration::ShowInterstitialInBattle() const { return Config().Ad.ShowInterstitialInBattle; }
bool AdConfiguration::ForceCallGC() const { return Config().Ad.ForceCallGC; }
int AdConfiguration::EncounterSkipsForInterAmount() const { return Config().Ad.EncounterSkipsForInterAmount; }
float AdConfiguration::InactiveForInterDuration() const { return Config().Ad.InactiveForInterDuration; }
int AdConfiguration::PropsDestroysForInterAmount() const { return Config().Ad.PropsDestroysForInterAmount; }
int AdConfiguration::LootCollectsForInterAmount() const { return Config().Ad.LootCollectsForInterAmount; }
int AdConfiguration::WeaponReloadsForInterAmount() const { return Config().Ad.WeaponReloadsForInterAmount; }
int AdConfiguration::PlaytimeToStartInterstitial() const { return Config().Ad.PlaytimeToStartInterstitial; }
bool AdConfiguration::IsInterstitialDisabled(InterstitialPlacementName placementName) const {
    const auto& disabled = Config().Ad.DisableInterstitialPlacements;
    return std::find(disabled.begin(), disabled.end(), placementName) != disabled.end();
}
float AdConfiguration::DelayToNotStartedAdCallback() const { return Config().Ad.DelayToNotStartedAdCallback; }

}  // namespace game
