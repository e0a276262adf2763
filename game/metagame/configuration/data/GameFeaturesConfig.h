#pragma once
#include <string>
#include <vector>

#include "game/common/Ids.h"
#include "game/metagame/core/PositionRotation.h"
#include "game/metagame/core/QualityLevel.h"

namespace game {

/// What one purchase of a weapon's ammunition costs, in safe cash.
struct ShopConsumablesPrice {
    game::WeaponId WeaponId;
    int Price = 0;

    DESCRIBED(ShopConsumablesPrice)
};

/// Switches and tuning values that can also be set remotely.
struct GameFeaturesConfig {
    bool IsVibrationEnabled = false;
    bool IsSoundsEnabled = false;
    bool IsMusicEnabled = false;
    bool IsEnemyHealthBarEnabled = false;
    bool IsAdLoadingAnalyticsEnabled = false;
    bool IsNpcAmountOverride = false;  // the amounts below replace those of the quality level
    bool IsCarAmountOverride = false;
    int MaxNpcAmount = 0;
    int PreferNpcAmount = 0;
    int MaxCarAmount = 0;
    int PreferCarAmount = 0;
    std::string OverrideSceneId;                 // replaces the missions' own city; empty: doesn't
    int FramesAmountToSpreadAiCalculations = 3;  // each person thinks once every this many frames
    bool IsFpsLimited = false;
    int FpsLimit = 31;  // frames a second
    bool IsDynamicPerformanceEnabled = false;
    bool IsRewardedDisabled = false;
    bool IsUnitsMeshDisabled = false;
    bool IsCarsMeshDisabled = false;
    bool IsCircleForCarEnabled = false;
    bool IsLod0RemovedForLowQuality = false;
    bool BlockEncountersDuringMissions = false;
    bool ReloadingIconOnCrosshair = false;
    bool IsIndicatorArrowDisabled = false;
    std::vector<ShopConsumablesPrice> ShopConsumablesPrices;
    bool IsKorvexLikePreset = false;
    bool EnableAutoAim = false;
    bool RemoveAllAmmoAfterDeath = false;
    bool RemoveHalfAmmoAfterDeath = false;
    int AttackersLimit = 0;         // how many may attack the player at once
    float NpcHealthMultiplier = 0;  // 1: as authored
    bool EnableVehicleDeformation = false;
    int ChallengeDuration = 0;  // s
    std::vector<std::string> AvailableMissionTagSet;
    std::vector<std::string> DisableMissionIdSet;  // never offered
    bool EnableVehicleAirControl = false;
    bool IsOutpostsEnabled = false;
    bool AllowAcceptChallengeInVehicle = false;
    bool EnableAcceptMissionCountdown = false;
    bool ForceSetQuality = false;
    QualityLevel ForcedQualityLevel = QualityLevel::ExtraLow;
    float ChallengeRestartCooldown = 0;  // s
    bool CustomRateScreenEnabled = false;
    bool AutoAimProlongation = false;
    bool IsChallengeCompletionPersistent = false;
    int MaterialRenderQueueType = 0;  // 0 default, 1 manual
    bool FogEnabled = false;
    int MaxLODLevel = 0;
    PositionRotation PlayerSpawnPoint;          // at zero: the city's own
    std::vector<std::string> DisabledFeatures;  // by the keys of their deactivators; also "Weather"
    int ActivitySearchStrategy = 0;             // 1: the next authored activity, 2: the best one nearby; others: none
    float ActivityOfferDuration = 0;            // s
    float ActivityOfferDelayOnFreePlay = 0;     // s
    float ActivityOfferDelayAfterActivity = 0;  // s
    float ActivityOfferDelayAfterOfferAccepted = 0;  // s
    float ActivityOfferDelayAfterOfferSkipped = 0;   // s
    std::string PoliceWaveId;
    bool PlayerDropEnabled = false;
    int CityCashLimit = 0;  // anything above it is burned
    std::vector<std::string> AcceptChallengeVehicleBanList;

    DESCRIBED(GameFeaturesConfig)
};

}  // namespace game
