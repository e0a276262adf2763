#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "engine/base/TypeName.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Query.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneLoading.h"
#include "engine/storage/Preferences.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"

namespace {

using namespace game;
using Order = std::vector<std::string>;

// The required order, where it matters.
const Order s_initialisables = {"DayNightCycle",
                                "NavigationMarkerStorage",
                                "ActivitySearchService",
                                "ActivitySelectionService",
                                "GlobalActivitiesAggregator",
                                "InGameTimeObserver",
                                "AssetDatabase",
                                "MissionCompletePopupPresenter",
                                "PassengerControlModule",
                                "ScreenSpaceIndicatorsFactory",
                                "WorldSpriteFactory",
                                "OutpostsService",
                                "ChallengeInstanceFactory",
                                "ClosestEncounterProvider",
                                "EncounterInstanceFactory",
                                "GameRenderService",
                                "NPCMovementSynchronizer",
                                "NpcAggroStatusProvider",
                                "MissionMessagePresenter",
                                "GameEventTrackSystem",
                                "NpcCheatOptions",
                                "ChallengesCheatOptions",
                                "AssetsTestCheatOptions",
                                "SceneService",
                                "CityCrowdService",
                                "PlayerProvider",
                                "PlayerTransformFollower",
                                "ApplicationPauseService",
                                "SessionTimeService",
                                "TornadoService",
                                "NightButterflyService",
                                "CrimeStarsSystem",
                                "PoliceWaveStorage",
                                "DefaultWeatherInterrupter",
                                "WeatherSystem",
                                "WeatherNews",
                                "FreePlayEventsSystem",
                                "HealthObjectProvider",
                                "CrosshairService",
                                "ContentToLocalizationIdConverter",
                                "RestoreHealthService",
                                "PlayerUnitController",
                                "PlayerDeathController",
                                "MissionChainsController",
                                "ChallengesController",
                                "MusicController",
                                "EnvironmentController",
                                "FreePlayEventController",
                                "EncounterMissionAnalyticController",
                                "VehicleWeaponAnalyticController",
                                "NavigationController",
                                "OutpostsController",
                                "NpcHealthController",
                                "ApplicationMemoryController",
                                "Game",
                                "ComponentViewFactory",
                                "CinematicFadePopupMediator",
                                "HealthBarSetViewMediator",
                                "NumericHealthBarSetViewMediator",
                                "IndicatorsPopupViewMediator",
                                "WorldSpritesPopupViewMediator",
                                "FadePopupViewMediator",
                                "VignettePopupViewMediator",
                                "MissionTasksPopupViewMediator",
                                "MissionPassedPopupViewMediator",
                                "FailPopupViewMediator",
                                "ChallengeCutsceneScreenMediator",
                                "ShootingRangeResultPopupViewMediator",
                                "RateUsPopupViewMediator",
                                "CountdownPopupViewMediator",
                                "MiniLeaderboardPopupViewMediator",
                                "ActivityAcceptancePopupViewMediator",
                                "DialoguePopupViewMediator",
                                "QuickTimeEventsPopupViewMediator",
                                "SelectPlayerGenderPopupViewMediator",
                                "TimerManager",
                                "GameSessionsManager",
                                "AnalyticsSender"};
const Order s_needInitialize = {"VehicleConfiguration",
                                "NeedInitializeManager",
                                "TriggerableActionsInitializer",
                                "MapTickableController",
                                "MapPlayerIconController",
                                "MapPlayerMarkerController",
                                "SafeHouseService",
                                "SafeHouseNavigator",
                                "MaterialRenderQueueController",
                                "CustomLodManager",
                                "NpcAttackersRepository",
                                "GoalPlannerManager",
                                "TutorialService",
                                "CustomReviewScreenService",
                                "ProgressBarPopupController",
                                "CounterPopupController",
                                "DecalManager",
                                "ShelterAvailabilityUpdateSystem",
                                "MissionChainsService",
                                "HeroSquadService",
                                "HeroSquadMediator",
                                "UnitDropService",
                                "PlayerDropService",
                                "CashViewDecorator",
                                "AdReadinessMonitoringService",
                                "PerformanceService",
                                "NoInternetChecker",
                                "GameEventTrackSystem",
                                "UnitMeshService",
                                "CarMeshService",
                                "UIHintsService",
                                "NpcCheatService",
                                "LazyCheatOptionsLoader",
                                "DebugPanelVisibilityMonitor",
                                "MinimapCheatOptions",
                                "NavigationCheatOptions",
                                "NpcLogicUpdateManager",
                                "PlayerSkillsObserver",
                                "DynamicObjectsService",
                                "CrimeObserver",
                                "PoliceEntityRegistry",
                                "PoliceSystem",
                                "EncountersService",
                                "PlayerPersistentWeaponInventory",
                                "CollectableStaticManager",
                                "DeathPenaltyService",
                                "RideMarker",
                                "CameraController",
                                "EncountersController",
                                "SceneGridController",
                                "DistrictDeedsObserver",
                                "DistrictProgressService",
                                "GameMetricController",
                                "PerformanceReporterController",
                                "DynamicPerformanceController",
                                "CityCrowdController",
                                "FirstCrowd",
                                "ActivitySelectionController",
                                "SafeHouseController",
                                "CarVehicleManager",
                                "CashPopupViewMediator",
                                "CityCashPopupViewMediator",
                                "SettingsPopupViewMediator",
                                "ShooterSettingsPopupViewMediator",
                                "TutorialPopupViewMediator",
                                "BattleScreenViewMediator",
                                "HeroSquadViewMediator",
                                "RespawnViewMediator",
                                "InputPopupViewMediator",
                                "InteractionsPopupViewMediator",
                                "InteractableOfferPopupViewMediator",
                                "EmptyScreenMediator",
                                "NotificationPopupViewMediator",
                                "PlayerStatusViewMediator",
                                "ShopViewMediator",
                                "ShopClothesViewMediator",
                                "ShopCurrencyViewMediator",
                                "ShopConsumablesViewMediator",
                                "ShopGoodsViewMediator",
                                "CombatMessagesViewMediator",
                                "MinimapViewMediator",
                                "GameMenuViewMediator",
                                "HintsPopupViewMediator",
                                "RoosterFightScreenViewMediator",
                                "CashIncomeViewMediator",
                                "ConversationScreenViewMediator",
                                "UnlockFeatureViewMediator",
                                "NewFeatureUpdatePopupViewMediator",
                                "DeliveryProgressViewMediator",
                                "DefendObjectMissionPopupViewMediator",
                                "DailyRewardViewMediator",
                                "DailyRewardButtonMediator",
                                "VehicleInteractionObserver",
                                "MenuInteractionObserver",
                                "EncounterSkipObserver",
                                "PlayerInactivityObserver",
                                "PlayerSwitchWeaponObserver",
                                "PlayerCollectLootObserver",
                                "PlayerReloadWeaponObserver",
                                "PlayerDestroyPropsObserver",
                                "NativeServicesInitializer"};
const Order s_tickables = {"DayNightCycle",
                           "NavigationMarkerStorage",
                           "FootNavigationService",
                           "CustomLodManager",
                           "GoalPlannerManager",
                           "SkillTutorialService",
                           "NPCMovementSynchronizer",
                           "NpcProvider",
                           "PerformanceTrackingMonitor",
                           "NavigationCheatOptions",
                           "UnitAgentsGlobalMemoryBuilder",
                           "NpcLogicUpdateManager",
                           "SceneGridService",
                           "CrimeRepository",
                           "CrimeDetectionResolver",
                           "WeatherNews",
                           "NicknameObjectProvider",
                           "FirstCrowd",
                           "UnitsMovementManager",
                           "CarVehicleManager",
                           "CarTrafficService",
                           "ShooterSettingsPopupViewMediator",
                           "HeroSquadViewMediator",
                           "InputPopupViewMediator",
                           "InteractionsPopupViewMediator",
                           "RoosterFightScreenViewMediator",
                           "DailyRewardButtonMediator"};
const Order s_lateTickables = {"MapTickableController",
                               "InputService",
                               "LinesCheatOptions",
                               "NpcLogicUpdateManager",
                               "PlayerTransformFollower",
                               "CameraInputProxy",
                               "NumericHealthBarSetViewMediator"};
const Order s_fixedTickables = {"CarVehicleManager"};
const Order s_startables = {"MapStorage", "LoadingScreenViewMediator"};
const Order s_asyncStartables = {"FreePlayStatusProvider"};

IObjectResolver* s_game = nullptr;
bool KeepGame(IObjectResolver& game, std::string_view) {
    s_game = &game;
    return true;
}
const Query s_ask{"entryPointOrderTest", "", &KeepGame};

struct EntryPointOrderTest : testing::Test {
    std::filesystem::path Folder =
        std::filesystem::temp_directory_path() / ("entry_point_order_" + std::to_string(getpid()));

    void SetUp() override {
        std::filesystem::create_directories(Folder);
        Preferences::Open((Folder / "preferences.json").string());
        auto loading = SceneLoading::Start("Start", SceneMode::Single);
        for (int i = 0; i < 100 && loading->Done().IsRunning(); ++i) FrameLoop::Step(1 / 60.0f);
        Query::Ask("entryPointOrderTest");
    }
    void TearDown() override {
        FrameLoop::Reset();
        Preferences::Close();
        std::filesystem::remove_all(Folder);
    }
    template <class T> void Check(const Order& order) {
        Order actual;
        for (T* service : s_game->ResolveAll<T>()) actual.push_back(ShortNameOf(typeid(*service)));
        std::size_t last = 0;
        for (const std::string& name : actual) {
            auto place = std::find(order.begin(), order.end(), name);
            if (place == order.end()) continue;  // it may run at any time
            const auto index = static_cast<std::size_t>(place - order.begin());
            EXPECT_GE(index, last) << name << " comes too late";
            last = index;
        }
    }
};

TEST_F(EntryPointOrderTest, HoldsForAllKinds) {
    EXPECT_GT(s_game->ResolveAll<IInitializable>().size(), 3u);
    Check<IInitializable>(s_initialisables);
    Check<INeedInitialize>(s_needInitialize);
    Check<ITickable>(s_tickables);
    Check<ILateTickable>(s_lateTickables);
    Check<IFixedTickable>(s_fixedTickables);
    Check<IStartable>(s_startables);
    Check<IAsyncStartable>(s_asyncStartables);
}

TEST_F(EntryPointOrderTest, EveryServiceHasItsPlace) {
    EXPECT_EQ(Binding::Forgotten(), Order{}) << "no installer names them";
}

}  // namespace
