/*
 * Lets game code ask for feature switches and tuning values without including the config structs.
 * The getters are const and take no arguments, so callers can't change a value through this
 * interface. Numbers and switches come back by value; strings, lists and the spawn point come back
 * by const reference, so an implementation has to return something that outlives the call. Related
 * values, such as a switch and its limit, are separate methods that callers combine.
 */
#pragma once
#include <string>
#include <vector>

#include "game/metagame/core/QualityLevel.h"

namespace game {

// Forward declarations are enough because these two types appear just behind references. Code that
// reads their members, or goes through the vector of prices, has to include the full definitions.
struct PositionRotation;
struct ShopConsumablesPrice;

/// Switches and tuning values; GameFeaturesConfig explains each of them.
class IGameFeaturesConfiguration {
public:
    // Virtual, so deleting an implementation through this interface runs its own destructor.
    virtual ~IGameFeaturesConfiguration() = default;
    virtual bool IsVibrationEnabled() const = 0;
    virtual bool IsSoundsEnabled() const = 0;
    virtual bool IsEnemyHealthBarEnabled() const = 0;
    virtual bool IsMusicEnabled() const = 0;
    virtual bool IsAdLoadingAnalyticsEnabled() const = 0;
    virtual bool IsNpcAmountOverride() const = 0;
    virtual bool IsCarAmountOverride() const = 0;
    virtual int MaxNpcAmount() const = 0;
    virtual int MaxCarAmount() const = 0;
    virtual int PreferNpcAmount() const = 0;
    virtual int PreferCarAmount() const = 0;
    virtual const std::string& OverrideSceneId() const = 0;
    virtual int FramesAmountToSpreadAiCalculations() const = 0;
    virtual bool IsFpsLimited() const = 0;
    // Ask IsFpsLimited() as well: the number alone doesn't say whether the limit applies.
    virtual int FpsLimit() const = 0;
    virtual bool IsDynamicPerformanceEnabled() const = 0;
    virtual bool IsRewardedDisabled() const = 0;
    virtual bool IsUnitsMeshDisabled() const = 0;
    virtual bool IsCarsMeshDisabled() const = 0;
    virtual bool IsCircleForCarEnabled() const = 0;
    virtual bool IsLod0RemovedForLowQuality() const = 0;
    virtual bool BlockEncountersDuringMissions() const = 0;
    virtual bool ReloadingIconOnCrosshair() const = 0;
    virtual bool IsIndicatorArrowDisabled() const = 0;
    virtual const std::vector<ShopConsumablesPrice>& ShopConsumablesPrices() const = 0;
    virtual bool IsKorvexLikePreset() const = 0;
    virtual bool EnableAutoAim() const = 0;
    virtual bool RemoveAllAmmoAfterDeath() const = 0;
    virtual bool RemoveHalfAmmoAfterDeath() const = 0;
    virtual int AttackersLimit() const = 0;
    virtual float NpcHealthMultiplier() const = 0;
    virtual bool EnableVehicleDeformation() const = 0;
    virtual int ChallengeDuration() const = 0;
    virtual const std::vector<std::string>& AvailableMissionTagSet() const = 0;
    virtual const std::vector<std::string>& DisableMissionIdSet() const = 0;
    virtual bool EnableVehicleAirControl() const = 0;
    virtual bool IsOutpostsEnabled() const = 0;
    virtual bool AllowAcceptChallengeInVehicle() const = 0;
    virtual bool EnableAcceptMissionCountdown() const = 0;
    virtual bool ForceSetQuality() const = 0;
    // Returned by value, as a small QualityLevel needs no reference, and meant to be read together
    // with ForceSetQuality().
    virtual QualityLevel ForcedQualityLevel() const = 0;
    virtual float ChallengeRestartCooldown() const = 0;
    virtual bool CustomRateScreenEnabled() const = 0;
    virtual bool AutoAimProlongation() const = 0;
    virtual bool IsChallengeCompletionPersistent() const = 0;
    virtual int MaterialRenderQueueType() const = 0;
    virtual bool FogEnabled() const = 0;
    virtual int MaxLODLevel() const = 0;
    virtual const PositionRotation& PlayerSpawnPoint() const = 0;
    virtual const std::vector<std::string>& DisabledFeatures() const = 0;
    virtual int ActivitySearchStrategy() const = 0;
    virtual float ActivityOfferDuration() const = 0;
    virtual float ActivityOfferDelayOnFreePlay() const = 0;
    virtual float ActivityOfferDelayAfterActivity() const = 0;
    virtual float ActivityOfferDelayAfterOfferAccepted() const = 0;
    virtual float ActivityOfferDelayAfterOfferSkipped() const = 0;
    virtual const std::string& PoliceWaveId() const = 0;
    virtual bool PlayerDropEnabled() const = 0;
    virtual int CityCashLimit() const = 0;
    virtual const std::vector<std::string>& AcceptChallengeVehicleBanList() const = 0;
};

}  // namespace game
