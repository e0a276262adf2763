#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Vector.h"
#include "game/common/statistics/EventData.h"

namespace game {
using namespace engine;

class IAnalyticsSender;
class IVehicle;
enum class EquipWeaponReason;
enum class FreePlayEventStatus;
enum class GameplayActivityType;
enum class NpcRole;
enum class PlayerSpawnReason;
enum class QualityLevel;
enum class SafeHouseEnterReason;
enum class SafeHouseExitReason;
enum class ShopOpenReason;
enum class WeatherType;
struct DeviceTrackingData;
struct PerformanceTrackingData;
struct SubStageAnalyticData;
struct TutorialEventId;
struct WeatherResponse;

/// All events that the game reports, one per call. Without a sender they are lost. Every room reports, so this header
/// is below all of them; its source is above them, in activities/statistics/.
struct Analytics {
    static void SetSender(IAnalyticsSender* sender);  // nullptr: none

    /// For events with names and keys chosen by the caller.
    static void SendAdjustEvent(const std::string& eventName, EventData args = {});
    static void SendFirebaseEvent(const std::string& eventId, EventData args = {});

    // Ads
    static void AdWatched(const std::string& adUnitId, const std::string& placement, bool isRewarded);
    static void AdWatchTriggered(const std::string& placement, bool isRewarded, bool isAdReady);
    static void AdWatchPaid(const std::string& adUnitId, const std::string& placement, bool isRewarded);
    static void AdWatchFailed(const std::string& adUnitId, const std::string& placement, bool isRewarded,
                              const std::string& reason);
    static void AdLoaded(const std::string& adUnitId, const std::string& adInfo);         // the info as JSON
    static void AdLoadFailed(const std::string& adUnitId, const std::string& errorInfo);  // the error as JSON
    static void Watched10RewardedAdsInFirstDay();
    static void AdsWatchedOptimization();

    // Missions, activities, tutorial
    static void MissionAccepted(GameplayActivityType activityType, const std::string& chainId,
                                const std::string& missionId);
    static void MissionCompleted(GameplayActivityType activityType, const std::string& chainId,
                                 const std::string& missionId, int stage,
                                 const std::optional<PerformanceTrackingData>& performanceTrackingData);
    static void MissionStageCompleted(GameplayActivityType activityType, const std::string& chainId,
                                      const std::string& missionId, int stage,
                                      const std::optional<EventData>& extraData = {});
    /// Preliminary steps of a stage. The further data isn't sent.
    static void MissionPreStageCompleted(GameplayActivityType activityType, const std::string& chainId,
                                         const std::string& missionId, int stage,
                                         const std::optional<EventData>& extraParams = {});
    static void MissionSubStageCompleted(GameplayActivityType activityType, const std::string& chainId,
                                         const std::string& missionId, int stage, const SubStageAnalyticData& subStage);
    static void MissionStageFailed(GameplayActivityType activityType, const std::string& chainId,
                                   const std::string& missionId, int stage, const std::string& failReason,
                                   const std::optional<EventData>& extraData = {});
    static void LevelRestarted();
    static void EncounterPointNotFound();
    static void ActivityOffered(GameplayActivityType activityType, const std::string& categoryName,
                                const std::string& activityId, float distanceToPlayer,
                                std::vector<std::string> bannedCategories);
    static void ActivityAccepted(GameplayActivityType activityType, const std::string& categoryName,
                                 const std::string& activityId, float distanceToPlayer,
                                 std::vector<std::string> bannedCategories);
    static void FreePlayEventActivated(const std::string& eventName, bool point404);
    static void FreePlayEventSubEvent(const std::string& eventName, const std::string& subEventName);
    static void FreePlayEventEnded(const std::string& eventName, FreePlayEventStatus status);
    static void PlayerSpawned(PlayerSpawnReason reason);
    static void TutorialStarted(const TutorialEventId& tutorialEvent);
    static void TutorialCompleted(const TutorialEventId& tutorialEvent);
    static void CutsceneStart();

    // World, fights, police, money
    static void StartWeather(WeatherType weatherType);
    static void HandleWeatherResponse(WeatherType weatherType, const WeatherResponse& response);
    static void PoliceUnitSpawned(const std::string& category, int quantity, const std::string& source);
    static void PoliceHelicopterSpawned();
    static void PoliceHelicopterDestroyed(bool unitsSpawned, const std::string& reason);
    static void BotDead(NpcRole role, const std::string& reason, const std::string& skinId);
    static void PlayerDead(const std::string& reason);
    static void WeaponChanged(const std::string& oldWeapon, const std::string& newWeapon, EquipWeaponReason reason);
    static void BarrelExploded(const std::string& id);
    static void RoomEntered(const std::string& id);
    static void SecretFound();
    static void ItemCollected(const std::string& itemId);
    static void TrampolineStarted(const std::string& car, float speed);
    static void TrampolineFinished(const std::string& car, float speed);
    static void SafeHouseEntered(SafeHouseEnterReason reason, const IVehicle* vehicle);  // nullptr: on foot
    static void SafeHouseExit(SafeHouseExitReason reason, const IVehicle* vehicle);
    static void ButterflyHired(const std::string& skinId);
    static void PlayerMarkerActivated(Vector3 position);
    static void PlayerMarkerDeactivated(const std::string& reason);
    static void CarPurchased(const IVehicle& vehicle);
    static void CityCashLimited(int amount);
    static void SafeCashFlow(const std::string& source, int amount, const std::string& details);

    // Windows and settings
    static void ScreenOpened(const std::string& screenName);
    static void ScreenClosed(const std::string& screenName);
    static void ShopClothesScreenOpened(const std::string& tabType) { ScreenOpened(tabType); }
    static void ShopOpened(ShopOpenReason reason);
    static void ShopClothesItemEquipped(const std::string& itemId);
    static void ShopClothesItemBought(const std::string& itemId);
    static void ShopConsumablesWeaponPressed(const std::string& weaponId);
    static void ShopConsumablesButtonPressed(bool isAdNeeded, bool isCashEnough, const std::string& weaponId);
    static void ShopConsumablesTryScroll(const std::string& weaponId);
    static void CashButtonPressed();
    static void MapScrolled();
    static void MapRescaled();
    static void GenderMenuOpen();
    static void GenderSelected(const std::string& gender);
    static void GenderConfirmed(const std::string& gender);
    static void RateUsShown(const std::string& reason);
    static void RateUsEnded(const std::string& reason, int star);
    static void MusicToggledEvent(bool value);
    static void SoundToggledEvent(bool value);
    static void ApplicationLanguageChanged(const std::string& previous, const std::string& current);
    static void SocialNetworkButtonPressed(const std::string& screen, const std::string& network);
    static void DebugPanelVisibilityChanged(bool isVisible);
    static void NetworkConnectionErrorPopupShown();

    // The device
    static void GameLoaded();
    static void LowMemoryDetected();
    static void MemoryChangeDetected(const std::string& memoryUsage);
    static void SendQualityDowngraded();
    static void SendQualityUpgraded();
    static void ReportPerformanceTrackingData(const std::optional<PerformanceTrackingData>& performanceTrackingData,
                                              const std::optional<DeviceTrackingData>& deviceTrackingData,
                                              QualityLevel qualityLevel, const std::string& car, float speed);
    static void GoodPerformanceDetected();
    static void ControlGroup();
};

}  // namespace game
