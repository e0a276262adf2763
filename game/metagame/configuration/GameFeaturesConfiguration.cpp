/*
 * Answers questions about feature switches and tuning values straight from the GameFeatures part
 * of the game config. Each getter calls Config() and returns the field of its own name, without
 * checking it, clamping it or combining it with another field. The class holds no copy of its own:
 * if Config() gives a different object later, the next call answers from that one. A caller that
 * wants a rule across several values, such as a limit that counts when its switch is on, has to
 * build it from separate calls. Nothing here writes to the config.
 */
#include "game/metagame/configuration/GameFeaturesConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

// Registers the class under its interfaces, so users depend on IGameFeaturesConfiguration and the
// container supplies the implementation.
BINDING(GameFeaturesConfiguration) { builder.BindInterfacesTo<GameFeaturesConfiguration>(); }

bool GameFeaturesConfiguration::IsVibrationEnabled() const { return Config().GameFeatures.IsVibrationEnabled; }
bool GameFeaturesConfiguration::IsSoundsEnabled() const { return Config().GameFeatures.IsSoundsEnabled; }
bool GameFeaturesConfiguration::IsEnemyHealthBarEnabled() const {
    return Config().GameFeatures.IsEnemyHealthBarEnabled;
}
bool GameFeaturesConfiguration::IsMusicEnabled() const { return Config().GameFeatures.IsMusicEnabled; }
bool GameFeaturesConfiguration::IsAdLoadingAnalyticsEnabled() const {
    return Config().GameFeatures.IsAdLoadingAnalyticsEnabled;
}
// The override switches don't affect the amounts below: MaxNpcAmount() and PreferNpcAmount()
// return their numbers even when this is false, so a caller must ask the switch itself. The car
// values work the same way.
bool GameFeaturesConfiguration::IsNpcAmountOverride() const { return Config().GameFeatures.IsNpcAmountOverride; }
bool GameFeaturesConfiguration::IsCarAmountOverride() const { return Config().GameFeatures.IsCarAmountOverride; }
// No order between the maximum and the preferred amount is enforced here: with MaxNpcAmount at 20
// and PreferNpcAmount at 30, both numbers come back as they are.
int GameFeaturesConfiguration::MaxNpcAmount() const { return Config().GameFeatures.MaxNpcAmount; }
int GameFeaturesConfiguration::MaxCarAmount() const { return Config().GameFeatures.MaxCarAmount; }
int GameFeaturesConfiguration::PreferNpcAmount() const { return Config().GameFeatures.PreferNpcAmount; }
int GameFeaturesConfiguration::PreferCarAmount() const { return Config().GameFeatures.PreferCarAmount; }
// Returns a reference into the config, not a copy. It's tied to the object that Config() gave for
// this call, so copy the string if it has to outlast that object.
const std::string& GameFeaturesConfiguration::OverrideSceneId() const { return Config().GameFeatures.OverrideSceneId; }
int GameFeaturesConfiguration::FramesAmountToSpreadAiCalculations() const {
    return Config().GameFeatures.FramesAmountToSpreadAiCalculations;
}
bool GameFeaturesConfiguration::IsFpsLimited() const { return Config().GameFeatures.IsFpsLimited; }
// Doesn't look at IsFpsLimited: with the switch off and FpsLimit at 30 it still returns 30.
int GameFeaturesConfiguration::FpsLimit() const { return Config().GameFeatures.FpsLimit; }
bool GameFeaturesConfiguration::IsDynamicPerformanceEnabled() const {
    return Config().GameFeatures.IsDynamicPerformanceEnabled;
}
bool GameFeaturesConfiguration::IsRewardedDisabled() const { return Config().GameFeatures.IsRewardedDisabled; }
bool GameFeaturesConfiguration::IsUnitsMeshDisabled() const { return Config().GameFeatures.IsUnitsMeshDisabled; }
bool GameFeaturesConfiguration::IsCarsMeshDisabled() const { return Config().GameFeatures.IsCarsMeshDisabled; }
bool GameFeaturesConfiguration::IsCircleForCarEnabled() const { return Config().GameFeatures.IsCircleForCarEnabled; }
bool GameFeaturesConfiguration::IsLod0RemovedForLowQuality() const {
    return Config().GameFeatures.IsLod0RemovedForLowQuality;
}
bool GameFeaturesConfiguration::BlockEncountersDuringMissions() const {
    return Config().GameFeatures.BlockEncountersDuringMissions;
}
bool GameFeaturesConfiguration::ReloadingIconOnCrosshair() const {
    return Config().GameFeatures.ReloadingIconOnCrosshair;
}
bool GameFeaturesConfiguration::IsIndicatorArrowDisabled() const {
    return Config().GameFeatures.IsIndicatorArrowDisabled;
}
// The whole list is handed out by reference, in the order the config holds it. With no prices
// configured the caller gets an empty vector.
const std::vector<ShopConsumablesPrice>& GameFeaturesConfiguration::ShopConsumablesPrices() const {
    return Config().GameFeatures.ShopConsumablesPrices;
}
bool GameFeaturesConfiguration::IsKorvexLikePreset() const { return Config().GameFeatures.IsKorvexLikePreset; }
bool GameFeaturesConfiguration::EnableAutoAim() const { return Config().GameFeatures.EnableAutoAim; }
// This flag and RemoveHalfAmmoAfterDeath are read apart, so both can be true at once; which one
// wins is up to the caller.
bool GameFeaturesConfiguration::RemoveAllAmmoAfterDeath() const {
    return Config().GameFeatures.RemoveAllAmmoAfterDeath;
}
bool GameFeaturesConfiguration::RemoveHalfAmmoAfterDeath() const {
    return Config().GameFeatures.RemoveHalfAmmoAfterDeath;
}
int GameFeaturesConfiguration::AttackersLimit() const { return Config().GameFeatures.AttackersLimit; }
float GameFeaturesConfiguration::NpcHealthMultiplier() const { return Config().GameFeatures.NpcHealthMultiplier; }
bool GameFeaturesConfiguration::EnableVehicleDeformation() const {
    return Config().GameFeatures.EnableVehicleDeformation;
}
int GameFeaturesConfiguration::ChallengeDuration() const { return Config().GameFeatures.ChallengeDuration; }
// A vector despite the name: duplicates stay in, and looking for a tag means a linear search.
// DisableMissionIdSet is the same.
const std::vector<std::string>& GameFeaturesConfiguration::AvailableMissionTagSet() const {
    return Config().GameFeatures.AvailableMissionTagSet;
}
const std::vector<std::string>& GameFeaturesConfiguration::DisableMissionIdSet() const {
    return Config().GameFeatures.DisableMissionIdSet;
}
bool GameFeaturesConfiguration::EnableVehicleAirControl() const {
    return Config().GameFeatures.EnableVehicleAirControl;
}
bool GameFeaturesConfiguration::IsOutpostsEnabled() const { return Config().GameFeatures.IsOutpostsEnabled; }
bool GameFeaturesConfiguration::AllowAcceptChallengeInVehicle() const {
    return Config().GameFeatures.AllowAcceptChallengeInVehicle;
}
bool GameFeaturesConfiguration::EnableAcceptMissionCountdown() const {
    return Config().GameFeatures.EnableAcceptMissionCountdown;
}
bool GameFeaturesConfiguration::ForceSetQuality() const { return Config().GameFeatures.ForceSetQuality; }
// Returns a level even when ForceSetQuality() is false, so the switch has to be asked too.
QualityLevel GameFeaturesConfiguration::ForcedQualityLevel() const { return Config().GameFeatures.ForcedQualityLevel; }
float GameFeaturesConfiguration::ChallengeRestartCooldown() const {
    return Config().GameFeatures.ChallengeRestartCooldown;
}
bool GameFeaturesConfiguration::CustomRateScreenEnabled() const {
    return Config().GameFeatures.CustomRateScreenEnabled;
}
bool GameFeaturesConfiguration::AutoAimProlongation() const { return Config().GameFeatures.AutoAimProlongation; }
bool GameFeaturesConfiguration::IsChallengeCompletionPersistent() const {
    return Config().GameFeatures.IsChallengeCompletionPersistent;
}
// A plain int, so the type doesn't limit it to known values and a switch over it needs a default
// case. The same goes for ActivitySearchStrategy.
int GameFeaturesConfiguration::MaterialRenderQueueType() const { return Config().GameFeatures.MaterialRenderQueueType; }
bool GameFeaturesConfiguration::FogEnabled() const { return Config().GameFeatures.FogEnabled; }
int GameFeaturesConfiguration::MaxLODLevel() const { return Config().GameFeatures.MaxLODLevel; }
const PositionRotation& GameFeaturesConfiguration::PlayerSpawnPoint() const {
    return Config().GameFeatures.PlayerSpawnPoint;
}
const std::vector<std::string>& GameFeaturesConfiguration::DisabledFeatures() const {
    return Config().GameFeatures.DisabledFeatures;
}
int GameFeaturesConfiguration::ActivitySearchStrategy() const { return Config().GameFeatures.ActivitySearchStrategy; }
// The offer times are separate values and none is added to another here. With a duration of 10 and
// a delay after a skipped offer of 5, the caller gets 10 and 5 from two calls and decides how they
// follow each other.
float GameFeaturesConfiguration::ActivityOfferDuration() const { return Config().GameFeatures.ActivityOfferDuration; }
float GameFeaturesConfiguration::ActivityOfferDelayOnFreePlay() const {
    return Config().GameFeatures.ActivityOfferDelayOnFreePlay;
}
float GameFeaturesConfiguration::ActivityOfferDelayAfterActivity() const {
    return Config().GameFeatures.ActivityOfferDelayAfterActivity;
}
float GameFeaturesConfiguration::ActivityOfferDelayAfterOfferAccepted() const {
    return Config().GameFeatures.ActivityOfferDelayAfterOfferAccepted;
}
float GameFeaturesConfiguration::ActivityOfferDelayAfterOfferSkipped() const {
    return Config().GameFeatures.ActivityOfferDelayAfterOfferSkipped;
}
const std::string& GameFeaturesConfiguration::PoliceWaveId() const { return Config().GameFeatures.PoliceWaveId; }
bool GameFeaturesConfiguration::PlayerDropEnabled() const { return Config().GameFeatures.PlayerDropEnabled; }
int GameFeaturesConfiguration::CityCashLimit() const { return Config().GameFeatures.CityCashLimit; }
// Also a plain vector of strings. The caller does the matching, and with std::string comparison an
// entry counts just when it's equal to the last character, case included.
const std::vector<std::string>& GameFeaturesConfiguration::AcceptChallengeVehicleBanList() const {
    return Config().GameFeatures.AcceptChallengeVehicleBanList;
}

}  // namespace game
