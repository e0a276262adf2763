#include "game/common/statistics/Analytics.h"

#include <cmath>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/TextId.h"
#include "engine/loop/Clock.h"
#include "engine/program/Device.h"
#include "engine/render/Camera.h"
#include "game/activities/freeplay/IFreePlayEventsSystem.h"
#include "game/activities/missions/IMission.h"
#include "game/activities/missions/PlayerSpawnReason.h"
#include "game/activities/safehouse/SafeHouseConfig.h"
#include "game/common/Ids.h"
#include "game/metagame/core/AnalyticEvent.h"
#include "game/metagame/core/GameplayActivityType.h"
#include "game/metagame/core/QualityLevel.h"
#include "game/metagame/entities/EquipWeaponReason.h"
#include "game/performance/DeviceTrackingData.h"
#include "game/performance/IPerformanceTrackingMonitor.h"
#include "game/performance/PerformanceTrackerUtility.h"
#include "game/services/statistics/AnalyticUtility.h"
#include "game/services/statistics/IAnalyticsSender.h"
#include "game/ui/screens/shop/ShopViewModels.h"
#include "game/units/npc/NpcRole.h"
#include "game/vehicles/IVehicle.h"
#include "game/world/sky/IWeatherSystem.h"
#include "game/world/sky/WeatherConfig.h"

namespace game {

namespace {

IAnalyticsSender* s_sender = nullptr;

void Send(const char* eventName, EventData data = {}) { Analytics::SendAdjustEvent(eventName, std::move(data)); }

EventValue CarOf(const IVehicle* vehicle) { return vehicle ? EventValue(vehicle->VehicleName()) : EventValue(); }
int Counter() { return s_sender ? s_sender->SessionPlaytime() : 0; }
int ActivationId() { return s_sender ? s_sender->FreePlayEventActivationId() : 0; }

void Append(EventData& data, const std::optional<EventData>& more) {
    if (more) {
        for (const auto& [key, value] : more->Items()) {
            if (data.Contains(key)) throw ArgumentError("The event has \"" + key + "\" already");
            data[key] = value;
        }
    }
}

EventData AdData(bool isRewarded) {
    EventData data = AnalyticUtility::GetSystemMemoryEventData();
    data["Type"] = isRewarded ? "Rewarded" : "Interstitial";
    return data;
}
EventData AdData(const std::string& adUnitId, const std::string& placement, bool isRewarded) {
    EventData data = AnalyticUtility::GetSystemMemoryEventData();
    data["AdUnitId"] = adUnitId;
    data["Type"] = isRewarded ? "Rewarded" : "Interstitial";
    data["Placement"] = placement;
    return data;
}
EventData MissionData(GameplayActivityType activityType, const std::string& chainId, const std::string& missionId) {
    return {{"Activity", NameOf(activityType)}, {"Chain", chainId}, {"Mission", missionId}};
}
EventData StageData(GameplayActivityType activityType, const std::string& chainId, const std::string& missionId,
                    int stage) {
    EventData data = MissionData(activityType, chainId, missionId);
    data["Stage"] = stage;
    return data;
}
EventData ActivityDataOf(GameplayActivityType activityType, const std::string& categoryName,
                         const std::string& activityId, float distanceToPlayer,
                         std::vector<std::string> bannedCategories) {
    return {{"Activity", NameOf(activityType)},
            {"Category", categoryName},
            {"Mission", activityId},
            {"Distance", distanceToPlayer},
            {"BannedCategories", std::move(bannedCategories)}};
}
EventData SinceStart() {
    return {{"Duration", static_cast<int>(std::nearbyint(Clock::RealTime() * 1000))},
            {"RAM", Device::InMegabytes(Device::Memory())}};
}

}  // namespace

void Analytics::SetSender(IAnalyticsSender* sender) { s_sender = sender; }

void Analytics::SendAdjustEvent(const std::string& eventName, EventData args) {
    if (s_sender == nullptr) {
        Log::Error("Product Event [" + eventName + "] sent when Instance is null, the filtering is skipped");
        return;
    }
    s_sender->SendProductEvent(eventName, std::move(args));
}
void Analytics::SendFirebaseEvent(const std::string& eventId, EventData args) {
    if (s_sender) {
        s_sender->SendAnalyticsServiceEvent(eventId, std::move(args));
    }
}

void Analytics::AdWatched(const std::string& adUnitId, const std::string& placement, bool isRewarded) {
    Send(AnalyticEvent::AdWatched, AdData(adUnitId, placement, isRewarded));
}
void Analytics::AdWatchTriggered(const std::string& placement, bool isRewarded, bool isAdReady) {
    EventData data = AdData(isRewarded);
    data["Placement"] = placement;
    data["IsAdReady"] = isAdReady;
    Send(AnalyticEvent::AdWatchTriggered, std::move(data));
}
void Analytics::AdWatchPaid(const std::string& adUnitId, const std::string& placement, bool isRewarded) {
    Send(AnalyticEvent::AdWatchPaid, AdData(adUnitId, placement, isRewarded));
}
void Analytics::AdWatchFailed(const std::string& adUnitId, const std::string& placement, bool isRewarded,
                              const std::string& reason) {
    EventData data = AdData(adUnitId, placement, isRewarded);
    data["Reason"] = reason;
    Send(AnalyticEvent::AdWatchFailed, std::move(data));
}
void Analytics::AdLoaded(const std::string& adUnitId, const std::string& adInfo) {
    Send(AnalyticEvent::AdLoaded, {{"AdUnitId", adUnitId}, {"AdInfo", adInfo}});
}
void Analytics::AdLoadFailed(const std::string& adUnitId, const std::string& errorInfo) {
    Send(AnalyticEvent::AdLoadFailed, {{"AdUnitId", adUnitId}, {"ErrorInfo", errorInfo}});
}
void Analytics::Watched10RewardedAdsInFirstDay() {
    SendFirebaseEvent(AnalyticEvent::Watched10RewardedInFirstDay);
    if (s_sender != nullptr) s_sender->Echo("[AdjustEvent]", AnalyticEvent::Watched10RewardedInFirstDay, {});
}
void Analytics::AdsWatchedOptimization() { SendFirebaseEvent(AnalyticEvent::AdsWatchedOptimization); }

void Analytics::MissionAccepted(GameplayActivityType activityType, const std::string& chainId,
                                const std::string& missionId) {
    EventData data = MissionData(activityType, chainId, missionId);
    std::string selected = s_sender ? s_sender->SelectedActivityId() : "";
    data["Selected"] = !selected.empty() && selected == missionId;
    Send(AnalyticEvent::LevelAccepted, std::move(data));
}
void Analytics::MissionCompleted(GameplayActivityType activityType, const std::string& chainId,
                                 const std::string& missionId, int stage,
                                 const std::optional<PerformanceTrackingData>& performanceTrackingData) {
    EventData data = StageData(activityType, chainId, missionId, stage);
    PerformanceTrackerUtility::AddTo(performanceTrackingData, data);
    Send(AnalyticEvent::LevelCompleted, std::move(data));
}
void Analytics::MissionStageCompleted(GameplayActivityType activityType, const std::string& chainId,
                                      const std::string& missionId, int stage,
                                      const std::optional<EventData>& extraData) {
    EventData data = StageData(activityType, chainId, missionId, stage);
    Append(data, extraData);
    Send(AnalyticEvent::StageCompleted, std::move(data));
}
void Analytics::MissionPreStageCompleted(GameplayActivityType activityType, const std::string& chainId,
                                         const std::string& missionId, int stage, const std::optional<EventData>&) {
    MissionStageCompleted(activityType, chainId, missionId, stage);
}
void Analytics::MissionSubStageCompleted(GameplayActivityType activityType, const std::string& chainId,
                                         const std::string& missionId, int stage,
                                         const SubStageAnalyticData& subStage) {
    EventData data = StageData(activityType, chainId, missionId, stage);
    data["SubStageIndex"] = subStage.SubStageIndex;
    data["SubStageName"] = subStage.SubStageName;
    Append(data, subStage.ExtraData);
    Send(AnalyticEvent::SubStageCompleted, std::move(data));
}
void Analytics::MissionStageFailed(GameplayActivityType activityType, const std::string& chainId,
                                   const std::string& missionId, int stage, const std::string& failReason,
                                   const std::optional<EventData>& extraData) {
    EventData data = StageData(activityType, chainId, missionId, stage);
    data["FailReason"] = failReason;
    Append(data, extraData);
    Send(AnalyticEvent::StageFailed, std::move(data));
}
void Analytics::LevelRestarted() { Send(AnalyticEvent::LevelRestarted); }
void Analytics::EncounterPointNotFound() { Send(AnalyticEvent::EncounterPoint404); }
void Analytics::ActivityOffered(GameplayActivityType activityType, const std::string& categoryName,
                                const std::string& activityId, float distanceToPlayer,
                                std::vector<std::string> bannedCategories) {
    Send(AnalyticEvent::ActivityOffered,
         ActivityDataOf(activityType, categoryName, activityId, distanceToPlayer, std::move(bannedCategories)));
}
void Analytics::ActivityAccepted(GameplayActivityType activityType, const std::string& categoryName,
                                 const std::string& activityId, float distanceToPlayer,
                                 std::vector<std::string> bannedCategories) {
    Send(AnalyticEvent::ActivitySelected,
         ActivityDataOf(activityType, categoryName, activityId, distanceToPlayer, std::move(bannedCategories)));
}
void Analytics::FreePlayEventActivated(const std::string& eventName, bool point404) {
    Send(AnalyticEvent::EventMissionActivated,
         {{"ActivationId", ActivationId()}, {"MissionName", eventName}, {"Point404", point404}});
}
void Analytics::FreePlayEventSubEvent(const std::string& eventName, const std::string& subEventName) {
    Send(AnalyticEvent::EventMissionSubEvent,
         {{"ActivationId", ActivationId()}, {"MissionName", eventName}, {"SubEventName", subEventName}});
}
void Analytics::FreePlayEventEnded(const std::string& eventName, FreePlayEventStatus status) {
    if (status == FreePlayEventStatus::None) {
        return;
    }
    EventData data{{"ActivationId", ActivationId()}, {"MissionName", eventName}};
    if (status == FreePlayEventStatus::Complete) {
        Send(AnalyticEvent::EventMissionCompleted, std::move(data));
    } else {
        data["Reason"] = NameOf(status);
        Send(AnalyticEvent::EventMissionFailed, std::move(data));
    }
}
void Analytics::PlayerSpawned(PlayerSpawnReason reason) {
    Send(AnalyticEvent::PlayerSpawned, {{"Reason", NameOf(reason)}});
}
void Analytics::TutorialStarted(const TutorialEventId& tutorialEvent) {
    Send("TutorialStarted", {{"TutorialName", tutorialEvent.Text()}, {"Counter", Counter()}});
}
void Analytics::TutorialCompleted(const TutorialEventId& tutorialEvent) {
    Send("TutorialCompleted", {{"TutorialName", tutorialEvent.Text()}, {"Counter", Counter()}});
}
void Analytics::CutsceneStart() { Send(AnalyticEvent::CutsceneStart); }

void Analytics::StartWeather(WeatherType weatherType) {
    Send(AnalyticEvent::WeatherStart, {{"Weather", NameOf(weatherType)}});
}
void Analytics::HandleWeatherResponse(WeatherType weatherType, const WeatherResponse& response) {
    Send(AnalyticEvent::WeatherEnd, {{"Weather", NameOf(weatherType)}, {"Status", NameOf(response.Status)}});
}
void Analytics::PoliceUnitSpawned(const std::string& category, int quantity, const std::string& source) {
    Send(AnalyticEvent::PoliceUnitSpawned, {{"Category", category}, {"Quantity", quantity}, {"Source", source}});
}
void Analytics::PoliceHelicopterSpawned() { Send(AnalyticEvent::PoliceHelicopterSpawned); }
void Analytics::PoliceHelicopterDestroyed(bool unitsSpawned, const std::string& reason) {
    Send(AnalyticEvent::PoliceHelicopterDestroyed, {{"UnitsSpawned", unitsSpawned}, {"Reason", reason}});
}
void Analytics::BotDead(NpcRole role, const std::string& reason, const std::string& skinId) {
    Send(AnalyticEvent::BotDead, {{"Screen", NameOf(role)}, {"Reason", reason}, {"SkinId", skinId}});
}
void Analytics::PlayerDead(const std::string& reason) { Send(AnalyticEvent::PlayerDead, {{"Reason", reason}}); }
void Analytics::WeaponChanged(const std::string& oldWeapon, const std::string& newWeapon, EquipWeaponReason reason) {
    Send(AnalyticEvent::WeaponChanged,
         {{"PreviousWeapon", oldWeapon}, {"CurrentWeapon", newWeapon}, {"Reason", NameOf(reason)}});
}
void Analytics::BarrelExploded(const std::string& id) { Send(AnalyticEvent::BarrelExploded, {{"BarrelId", id}}); }
void Analytics::RoomEntered(const std::string& id) { Send(AnalyticEvent::RoomEntered, {{"RoomId", id}}); }
void Analytics::SecretFound() { Send(AnalyticEvent::SecretFound); }
void Analytics::ItemCollected(const std::string& itemId) { Send(AnalyticEvent::ItemCollected, {{"ItemId", itemId}}); }
void Analytics::TrampolineStarted(const std::string& car, float speed) {
    Send(AnalyticEvent::TrampolineStarted, {{"Car", car}, {"Speed", speed}});
}
void Analytics::TrampolineFinished(const std::string& car, float speed) {
    Send(AnalyticEvent::TrampolineFinished, {{"Car", car}, {"Speed", speed}});
}
void Analytics::SafeHouseEntered(SafeHouseEnterReason reason, const IVehicle* vehicle) {
    Send(AnalyticEvent::SafeHouseEntered, {{"Reason", NameOf(reason)}, {"Car", CarOf(vehicle)}});
}
void Analytics::SafeHouseExit(SafeHouseExitReason reason, const IVehicle* vehicle) {
    Send(AnalyticEvent::SafeHouseLeft, {{"Reason", NameOf(reason)}, {"Car", CarOf(vehicle)}});
}
void Analytics::ButterflyHired(const std::string& skinId) { Send(AnalyticEvent::ButterflyHired, {{"SkinId", skinId}}); }
void Analytics::PlayerMarkerActivated(Vector3 position) {
    Send(AnalyticEvent::PlayerMarkerActivated,
         {{"MarkerPosition", Format("({0:F2}, {1:F2}, {2:F2})", position.x, position.y, position.z)}});
}
void Analytics::PlayerMarkerDeactivated(const std::string& reason) {
    Send(AnalyticEvent::PlayerMarkerDeactivated, {{"Reason", reason}});
}
void Analytics::CarPurchased(const IVehicle& vehicle) {
    Send(AnalyticEvent::CarPurchased, {{"Car", vehicle.VehicleName()}});
}
void Analytics::CityCashLimited(int amount) { Send(AnalyticEvent::CityCashLimited, {{"Amount", amount}}); }
void Analytics::SafeCashFlow(const std::string& source, int amount, const std::string& details) {
    Send("SafeCashFlow", {{"Source", source}, {"Amount", amount}, {"Details", details}, {"Counter", Counter()}});
}

void Analytics::ScreenOpened(const std::string& screenName) {
    Send(AnalyticEvent::ScreenOpened, {{"ScreenId", screenName}});
}
void Analytics::ScreenClosed(const std::string& screenName) {
    Send(AnalyticEvent::ScreenClosed, {{"ScreenId", screenName}});
}
void Analytics::ShopOpened(ShopOpenReason reason) { Send(AnalyticEvent::ShopOpened, {{"Reason", NameOf(reason)}}); }
void Analytics::ShopClothesItemEquipped(const std::string& itemId) {
    Send(AnalyticEvent::ItemEquipped, {{"ItemId", itemId}});
}
void Analytics::ShopClothesItemBought(const std::string& itemId) {
    Send(AnalyticEvent::ItemBought, {{"ItemId", itemId}});
}
void Analytics::ShopConsumablesWeaponPressed(const std::string& weaponId) {
    Send("WeaponCardPressed", {{"Weapon", weaponId}});
}
void Analytics::ShopConsumablesButtonPressed(bool isAdNeeded, bool isCashEnough, const std::string& weaponId) {
    Send("BulletsRecievedButtonPressed",
         {{"IsAdNeeded", isAdNeeded}, {"IsCashEnough", isCashEnough}, {"Weapon", weaponId}});
}
void Analytics::ShopConsumablesTryScroll(const std::string& weaponId) { Send("IsTryScroll", {{"Weapon", weaponId}}); }
void Analytics::CashButtonPressed() { Send("CashButtonPressed"); }
void Analytics::MapScrolled() { Send(AnalyticEvent::MapScrolled); }
void Analytics::MapRescaled() { Send(AnalyticEvent::MapRescaled); }
void Analytics::GenderMenuOpen() { Send(AnalyticEvent::GenderMenuOpen); }
void Analytics::GenderSelected(const std::string& gender) { Send(AnalyticEvent::GenderSelected, {{"Gender", gender}}); }
void Analytics::GenderConfirmed(const std::string& gender) {
    Send(AnalyticEvent::GenderConfirmed, {{"Gender", gender}});
}
void Analytics::RateUsShown(const std::string& reason) {
    Send(AnalyticEvent::RateUsShown, {{"Reason", reason}, {"Counter", Counter()}});
}
void Analytics::RateUsEnded(const std::string& reason, int star) {
    Send(AnalyticEvent::RateUsEnded, {{"Reason", reason}, {"Counter", Counter()}, {"Rating", star}});
}
void Analytics::MusicToggledEvent(bool value) { Send(AnalyticEvent::MusicToggled, {{"IsEnabled", value}}); }
void Analytics::SoundToggledEvent(bool value) { Send(AnalyticEvent::SoundToggled, {{"IsEnabled", value}}); }
void Analytics::ApplicationLanguageChanged(const std::string& previous, const std::string& current) {
    Send(AnalyticEvent::ApplicationLanguageChanged, {{"PreviousLanguage", previous}, {"CurrentLanguage", current}});
}
void Analytics::SocialNetworkButtonPressed(const std::string& screen, const std::string& network) {
    Send("SocialNetworkButtonPressed", {{"Screen", screen}, {"SocialNetworkName", network}});
}
void Analytics::DebugPanelVisibilityChanged(bool isVisible) {
    Send(AnalyticEvent::DebugPanelVisibilityChanged, {{"IsVisible", isVisible}});
}
void Analytics::NetworkConnectionErrorPopupShown() { Send(AnalyticEvent::NetworkConnectionErrorPopupShown); }

void Analytics::GameLoaded() {
    EventData data = SinceStart();
    data["ScreenResolution"] =
        std::make_shared<EventData>(EventData{{"Width", Screen::Width()}, {"Height", Screen::Height()}});
    Send(AnalyticEvent::GameLoaded, std::move(data));
}
void Analytics::LowMemoryDetected() { Send(AnalyticEvent::LowMemoryDetected, SinceStart()); }
void Analytics::MemoryChangeDetected(const std::string& memoryUsage) {
    EventData data = SinceStart();
    data["RAMStatus"] = memoryUsage;
    Send(AnalyticEvent::MemoryChangeDetected, std::move(data));
}
void Analytics::SendQualityDowngraded() { Send(AnalyticEvent::QualityDowngraded); }
void Analytics::SendQualityUpgraded() { Send(AnalyticEvent::QualityUpgraded); }
void Analytics::ReportPerformanceTrackingData(const std::optional<PerformanceTrackingData>& performanceTrackingData,
                                              const std::optional<DeviceTrackingData>& deviceTrackingData,
                                              QualityLevel qualityLevel, const std::string& car, float speed) {
    EventData data{{"Quality", NameOf(qualityLevel)}, {"Car", car}, {"Speed", speed}};
    PerformanceTrackerUtility::AddTo(performanceTrackingData, data);
    DeviceTrackingData device = deviceTrackingData.value_or(DeviceTrackingData());
    data["ShaderLevel"] = device.ShaderLevel;
    data["VRam"] = device.VRam;
    data["Cpus"] = device.Cpus;
    data["CpuFrequency"] = device.CpuFrequency;
    data["SystemMemorySize"] = device.SystemMemorySize;
    data["Width"] = device.Width;
    data["MaxComputeBufferInputsVertex"] = device.MaxComputeBufferInputsVertex;
    data["MaxComputeBufferInputsFragment"] = device.MaxComputeBufferInputsFragment;
    data["MaxComputeBufferInputsGeometry"] = device.MaxComputeBufferInputsGeometry;
    data["MaxComputeBufferInputsCompute"] = device.MaxComputeBufferInputsCompute;
    data["MaxComputeWorkGroupSize"] = device.MaxComputeWorkGroupSize;
    data["MaxComputeWorkGroupSizeZ"] = device.MaxComputeWorkGroupSizeZ;
    data["ConstantBufferOffsetAlignment"] = device.ConstantBufferOffsetAlignment;
    Send(AnalyticEvent::PerformanceTrackingData, std::move(data));
}
void Analytics::GoodPerformanceDetected() {
    Send(AnalyticEvent::GoodPerformanceDetected);
    if (s_sender) {
        s_sender->SendAnalyticsServiceEvent(AnalyticEvent::GoodPerformanceDetected, {}, false);
    }
}
void Analytics::ControlGroup() {
    if (s_sender) {
        s_sender->SendControlGroup();
    }
}

}  // namespace game
