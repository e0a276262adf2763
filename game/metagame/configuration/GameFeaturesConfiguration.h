/*
 * Declares the implementation behind IGameFeaturesConfiguration, which passes on the GameFeatures
 * part of the game config. The constructor hands the config provider to the ConfigurationReader
 * base, and the getters later go through that base to reach the values. There are no fields here,
 * so an object carries no state besides what its bases hold. The getters can be called in any
 * order, as none depends on an earlier one.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"

namespace game {

// ConfigurationReader is a private base, because a class inherits privately unless told otherwise:
// the methods here can use Config(), but callers are kept to the getters.
class GameFeaturesConfiguration final : public Implements<IGameFeaturesConfiguration>, ConfigurationReader {
public:
    explicit GameFeaturesConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    // A new value needs a config field, a pure virtual in the interface, an override here and a
    // definition in the .cpp. Without the override the class stays abstract and can't be created;
    // the override keyword makes the compiler reject a signature that differs from the interface.
    bool IsVibrationEnabled() const override;
    bool IsSoundsEnabled() const override;
    bool IsEnemyHealthBarEnabled() const override;
    bool IsMusicEnabled() const override;
    bool IsAdLoadingAnalyticsEnabled() const override;
    bool IsNpcAmountOverride() const override;
    bool IsCarAmountOverride() const override;
    int MaxNpcAmount() const override;
    int MaxCarAmount() const override;
    int PreferNpcAmount() const override;
    int PreferCarAmount() const override;
    const std::string& OverrideSceneId() const override;
    int FramesAmountToSpreadAiCalculations() const override;
    bool IsFpsLimited() const override;
    int FpsLimit() const override;
    bool IsDynamicPerformanceEnabled() const override;
    bool IsRewardedDisabled() const override;
    bool IsUnitsMeshDisabled() const override;
    bool IsCarsMeshDisabled() const override;
    bool IsCircleForCarEnabled() const override;
    bool IsLod0RemovedForLowQuality() const override;
    bool BlockEncountersDuringMissions() const override;
    bool ReloadingIconOnCrosshair() const override;
    bool IsIndicatorArrowDisabled() const override;
    // The const reference saves copying the list and stops callers from editing the config through
    // it.
    const std::vector<ShopConsumablesPrice>& ShopConsumablesPrices() const override;
    bool IsKorvexLikePreset() const override;
    bool EnableAutoAim() const override;
    bool RemoveAllAmmoAfterDeath() const override;
    bool RemoveHalfAmmoAfterDeath() const override;
    int AttackersLimit() const override;
    float NpcHealthMultiplier() const override;
    bool EnableVehicleDeformation() const override;
    int ChallengeDuration() const override;
    const std::vector<std::string>& AvailableMissionTagSet() const override;
    const std::vector<std::string>& DisableMissionIdSet() const override;
    bool EnableVehicleAirControl() const override;
    bool IsOutpostsEnabled() const override;
    bool AllowAcceptChallengeInVehicle() const override;
    bool EnableAcceptMissionCountdown() const override;
    bool ForceSetQuality() const override;
    QualityLevel ForcedQualityLevel() const override;
    float ChallengeRestartCooldown() const override;
    bool CustomRateScreenEnabled() const override;
    bool AutoAimProlongation() const override;
    bool IsChallengeCompletionPersistent() const override;
    int MaterialRenderQueueType() const override;
    bool FogEnabled() const override;
    int MaxLODLevel() const override;
    const PositionRotation& PlayerSpawnPoint() const override;
    const std::vector<std::string>& DisabledFeatures() const override;
    int ActivitySearchStrategy() const override;
    float ActivityOfferDuration() const override;
    float ActivityOfferDelayOnFreePlay() const override;
    float ActivityOfferDelayAfterActivity() const override;
    float ActivityOfferDelayAfterOfferAccepted() const override;
    float ActivityOfferDelayAfterOfferSkipped() const override;
    const std::string& PoliceWaveId() const override;
    bool PlayerDropEnabled() const override;
    int CityCashLimit() const override;
    const std::vector<std::string>& AcceptChallengeVehicleBanList() const override;
};

}  // namespace game
