/*
 * Registers the game's states, view mediators and services with the container, mostly by name. A
 * name in these lists matches the argument of a BINDING block, as "NativeServicesInitializer"
 * does, and Binding::Install applies that block to the builder. This file therefore needs no
 * header of the classes it lists. The exception is the remote data service, whose implementation
 * depends on a flag and is bound by type. Each installer writes a funnel event before and after
 * its work.
 */
#include "game/start/ScopeInstallers.h"

#include <initializer_list>

#include "game/common/Binding.h"
#include "game/common/log/TechFunnelLogger.h"
#include "game/services/remote/FirebaseRemoteDataService.h"
#include "game/services/statistics/FpsMonitor.h"

namespace game {
namespace {

// Installs in the order written. The names are plain text that the compiler cannot check against
// the classes, so renaming a class in its BINDING block means changing the string here as well.
void Install(LifetimeScopeBuilder& builder, std::initializer_list<std::string_view> services) {
    for (std::string_view service : services) Binding::Install(service, builder);
}

}  // namespace

void EntryPointScopeInstaller::Configure(LifetimeScopeBuilder& builder) {
    // The matching End is written only when every name has been installed. An exception on the way
    // leaves this Begin without an End, which shows the group that failed.
    TechFunnelLogger::WriteEvent("EntryPointInstaller.Begin");
    // A new state needs its own BINDING block as well as its name in this list; the block alone
    // does not make this installer register it.
    Install(builder, {"GameStatesFactory", "GameStateMachine", "Game", "BootstrapState", "GameInitializeState",
                      "InitializeResourcesState", "LoadLevelState", "LoginGameState", "InitializeSingletonesState",
                      "PreloadedState", "SelectPlayerGenderState", "ServicesInitializeState"});
    TechFunnelLogger::WriteEvent("EntryPointInstaller.End");
}

void ViewMediatorScopeInstaller::Configure(LifetimeScopeBuilder& builder) {
    TechFunnelLogger::WriteEvent("ViewMediatorInstaller.Begin");
    // The strings must repeat the class names exactly, and the endings vary: most are
    // "ViewMediator", but "EmptyScreenMediator" and "DailyRewardButtonMediator" lack the "View".
    // Copy a name from its BINDING block instead of forming it by pattern.
    Install(builder, {"LoadingScreenViewMediator",
                      "CinematicFadePopupMediator",
                      "CashPopupViewMediator",
                      "CityCashPopupViewMediator",
                      "SettingsPopupViewMediator",
                      "ShooterSettingsPopupViewMediator",
                      "TutorialPopupViewMediator",
                      "BattleScreenViewMediator",
                      "HeroSquadViewMediator",
                      "RespawnViewMediator",
                      "HealthBarSetViewMediator",
                      "NumericHealthBarSetViewMediator",
                      "InputPopupViewMediator",
                      "InteractionsPopupViewMediator",
                      "InteractableOfferPopupViewMediator",
                      "IndicatorsPopupViewMediator",
                      "WorldSpritesPopupViewMediator",
                      "FadePopupViewMediator",
                      "VignettePopupViewMediator",
                      "MissionTasksPopupViewMediator",
                      "MissionPassedPopupViewMediator",
                      "FailPopupViewMediator",
                      "EmptyScreenMediator",
                      "NotificationPopupViewMediator",
                      "PlayerStatusViewMediator",
                      "ChallengeCutsceneScreenMediator",
                      "ShopViewMediator",
                      "ShopClothesViewMediator",
                      "ShopCurrencyViewMediator",
                      "ShopConsumablesViewMediator",
                      "ShopGoodsViewMediator",
                      "CombatMessagesViewMediator",
                      "ShootingRangeResultPopupViewMediator",
                      "RateUsPopupViewMediator",
                      "MinimapViewMediator",
                      "GameMenuViewMediator",
                      "HintsPopupViewMediator",
                      "CountdownPopupViewMediator",
                      "MiniLeaderboardPopupViewMediator",
                      "RoosterFightScreenViewMediator",
                      "ActivityAcceptancePopupViewMediator",
                      "CashIncomeViewMediator",
                      "ConversationScreenViewMediator",
                      "DialoguePopupViewMediator",
                      "UnlockFeatureViewMediator",
                      "NewFeatureUpdatePopupViewMediator",
                      "DeliveryProgressViewMediator",
                      "DefendObjectMissionPopupViewMediator",
                      "DailyRewardViewMediator",
                      "DailyRewardButtonMediator",
                      "QuickTimeEventsPopupViewMediator",
                      "SelectPlayerGenderPopupViewMediator"});
    TechFunnelLogger::WriteEvent("ViewMediatorInstaller.End");
}

void ServicesScopeInstaller::Configure(LifetimeScopeBuilder& builder, bool buildLoadRemoteData) {
    TechFunnelLogger::WriteEvent("ServicesInstaller.Begin");
    // Called directly and at once, while the container is still being put together. The services
    // below are merely registered at this point, so this call cannot count on any of them.
    FpsMonitor::Initialize();
    // Written as a loop instead of a call to Install because one entry needs a decision at run
    // time. Keeping that entry in the list keeps its place in the order, after
    // "ProductEventFilter" and before "AppLovinAdsProvider", whichever class is chosen.
    for (std::string_view service : {"FirebaseAppService",
                                     "UserSampleService",
                                     "TimerManager",
                                     "GameSessionsManager",
                                     "DravikAnalyticProvider",
                                     "FirebaseAnalyticService",
                                     "Analytics",
                                     "ProductEventFilter",
                                     "RemoteDataService",
                                     "AppLovinAdsProvider",
                                     "AdsService",
                                     "RewardedAdProcessingUiWrapper",
                                     "InterstitialService",
                                     "VehicleInteractionObserver",
                                     "MenuInteractionObserver",
                                     "EncounterSkipObserver",
                                     "PlayerInactivityObserver",
                                     "PlayerSwitchWeaponObserver",
                                     "PlayerCollectLootObserver",
                                     "PlayerReloadWeaponObserver",
                                     "PlayerDestroyPropsObserver",
                                     "RateUsStateService",
                                     "GPSReviewService",
                                     "RateUsService",
                                     "EngineGameServices",
                                     "NativeServicesInitializer"}) {
        // The loop variable is a string_view, so this compares characters and not the addresses of
        // literals. "RemoteDataService" serves here as a marker for the choice below and is not
        // passed to Binding::Install; changing its spelling in one place only would send it there.
        if (service != "RemoteDataService") {
            Binding::Install(service, builder);
        } else if (buildLoadRemoteData) {
            // Both branches bind the same interface, so code that asks for IRemoteDataService need
            // not know which class it gets. Exactly one of the two is bound in a run.
            builder.Bind<IRemoteDataService, FirebaseRemoteDataService>();
        } else {
            // Taken when the flag keeps the default it has in RootLifetimeScope: with false,
            // "RemoteDataService" fails the first test, then the second, and ends here.
            builder.Bind<IRemoteDataService, MockRemoteDataService>();
        }
    }
    TechFunnelLogger::WriteEvent("ServicesInstaller.End");
}

}  // namespace game
