/*
 * Fills the global container by walking one long text list of service names from front to back.
 * Each name takes one of several paths: names in s_given bind an authored object out of
 * ConfigData, a few names are handled by hand because they need an argument or part of another
 * object, and the rest go to Binding::Install. The position in the text thus decides the order of
 * binding. A null among the authored objects in s_given ends the whole run with an exception.
 */
#include "game/start/GlobalScopeInstaller.h"
#include "engine/program/Application.h"

#include <functional>
#include <map>
#include <optional>
#include <sstream>

#include "engine/base/Errors.h"
#include "game/activities/challenges/ChallengesConfigurations.h"
#include "game/activities/conversations/ConversationDatabaseConfig.h"
#include "game/activities/countdowns/LaunchMissionCountdownSettings.h"
#include "game/activities/encounters/EncountersConfigurations.h"
#include "game/activities/freeplay/FreePlayEventsConfig.h"
#include "game/activities/freeplay/FreePlayStatusConfig.h"
#include "game/activities/messages/MissionMessageConfigurations.h"
#include "game/activities/missions/configurations/MissionChainsDatabase.h"
#include "game/activities/outposts/OutpostConfigurations.h"
#include "game/activities/repositioning/PlayerRepositioningConfig.h"
#include "game/activities/results/FailReasonToLocalizationIdConfig.h"
#include "game/activities/roosters/RoosterConfigSet.h"
#include "game/activities/safehouse/SafeHouseConfig.h"
#include "game/activities/scores/LeaderboardViewConfiguration.h"
#include "game/activities/tutorial/TutorialConfiguration.h"
#include "game/audio/AudioConfigProvider.h"
#include "game/audio/MainThemesSettings.h"
#include "game/audio/sounds/SoundsDatabase.h"
#include "game/camera/ThirdPersonCameraConfig.h"
#include "game/city/companions/NightButterflyConfiguration.h"
#include "game/city/crime/CrimeConfigSet.h"
#include "game/city/crowd/CityCrowdConfiguration.h"
#include "game/city/police/PassengerDropBehaviourConfig.h"
#include "game/city/police/PoliceCategoryConfig.h"
#include "game/city/police/PoliceSystemConfig.h"
#include "game/city/traffic/CarTrafficConfigurations.h"
#include "game/city/traffic/driving/CarAIConfiguration.h"
#include "game/common/AppBuildInfoProvider.h"
#include "game/common/Binding.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/input/PlayerInputSettings.h"
#include "game/common/log/MockLogger.h"
#include "game/common/log/TechFunnelLogger.h"
#include "game/common/settings/DevelopmentSettings.h"
#include "game/common/settings/DevelopmentSettingsPresets.h"
#include "game/mediators/utility/ContentToLocalizationIdConfig.h"
#include "game/metagame/clothes/UnitInventorySetConfig.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/performance/RenderQueueConfig.h"
#include "game/performance/ShaderSettings.h"
#include "game/performance/tests/PerformanceTestTemplateStorage.h"
#include "game/services/ServiceData.h"
#include "game/services/statistics/AdjustEventsConfig.h"
#include "game/services/statistics/ProductEventFilterConfig.h"
#include "game/start/ConfigData.h"
#include "game/ui/common/BuildSpritesConfig.h"
#include "game/ui/common/ResourceIconSettings.h"
#include "game/ui/common/ResourcesViewSettings.h"
#include "game/ui/crosshair/CrosshairConfig.h"
#include "game/ui/health/HealthBarConfiguration.h"
#include "game/ui/health/HealthObjectConfigurations.h"
#include "game/ui/indicators/IndicatorsConfig.h"
#include "game/ui/indicators/UnitSpritesConfig.h"
#include "game/ui/map/MapConfig.h"
#include "game/ui/messages/CombatMessagesViewSettings.h"
#include "game/ui/nicknames/NickNamesConfig.h"
#include "game/ui/nicknames/NicknameConfiguration.h"
#include "game/ui/notifications/NotificationConfig.h"
#include "game/ui/screens/shop/ShopConfig.h"
#include "game/ui/services/MissionCompletePopupConfiguration.h"
#include "game/ui/services/ProgressBarPopupConfiguration.h"
#include "game/ui/services/RenderGameOnViewsConfig.h"
#include "game/units/AllUnitsDatabase.h"
#include "game/units/attributes/SceneAttributeConfigs.h"
#include "game/units/damage/ImpactEffectsSettings.h"
#include "game/units/damage/UnitDamageHandlersConfig.h"
#include "game/units/damage/UnitDamageSendersConfig.h"
#include "game/units/factory/UnitPoolConfig.h"
#include "game/units/minds/planner/GoalPlannerManagerSettings.h"
#include "game/units/movement/LayersConfig.h"
#include "game/units/settings/UnitPrefabsSettings.h"
#include "game/units/settings/UnitSettings.h"
#include "game/units/settings/UnitsSkillsDictionary.h"
#include "game/units/shelters/ShelterConfigurations.h"
#include "game/units/shooting/WeaponsDatabase.h"
#include "game/units/shooting/decals/DecalConfig.h"
#include "game/units/skills/search/TargetsSearchConfig.h"
#include "game/vehicles/VehicleSettings.h"
#include "game/world/detail/CustomLodBundleConfig.h"
#include "game/world/grid/SceneGridConfig.h"
#include "game/world/loot/UnitDropConfig.h"
#include "game/world/loot/WorldLootSpawnConfigsSet.h"
#include "game/world/navigation/NavigationConfig.h"
#include "game/world/props/ScenePropsStatistic.h"
#include "game/world/sky/DayNightCycleConfig.h"
#include "game/world/sky/EnvironmentEffectConfigSet.h"
#include "game/world/sky/WeatherConfig.h"
#include "game/world/tornado/TornadoConfig.h"

namespace game {
namespace {

/// Binds an authored object to its own type and its interfaces.
template <auto Field> void Give(LifetimeScopeBuilder& builder, ConfigData& configData) {
    // Field is a template argument, so each ConfigData member gets its own function with the plain
    // Giver signature. That lets s_given store simple function pointers, while the object's type
    // is still deduced at compile time.
    auto* config = configData.*Field;
    // Stops at the installer, where the missing type can still be named in the message. Without
    // this check the null would be bound and would surface only in the service that uses it. The
    // exception leaves Configure, so names further down the list aren't bound.
    if (config == nullptr)
        throw InvalidOperationError("The configuration has no " + NameOf(KeyOf<decltype(*config)>()));
    // Asks at compile time whether the type has a member type called Implemented, and compiles
    // only the matching branch. The type must be complete at this point: for one that is merely
    // declared the test is quietly false, and its interfaces would go unbound. That is why the
    // headers of the bound configurations are included above.
    if constexpr (requires { typename std::remove_pointer_t<decltype(config)>::Implemented; }) {
        // AsSelf keeps the concrete type available beside the interfaces, so a service may ask for
        // either.
        builder.BindInterfacesTo(config).AsSelf();
    } else {
        // With no interfaces listed, the object can be found only by its own type.
        builder.Bind(config);
    }
}

using Giver = void (*)(LifetimeScopeBuilder& builder, ConfigData& configData);
// Joins a name in s_services to the ConfigData field that supplies it. Most keys are the name of
// the field's type, but three are interface names, such as IWeatherConfigurations for
// WeatherConfig. The field's own name plays no part: AllUnitsDatabase is taken from Units. An
// entry here binds nothing by itself; its key must also stand in s_services, and the position
// there, not here, sets the order. The keys are views of string literals, which live as long as
// the program.
const std::map<std::string_view, Giver> s_given = {
    {"ThirdPersonCameraConfig", &Give<&ConfigData::CameraConfig>},
    {"DecalConfig", &Give<&ConfigData::DecalConfig>},
    {"WeaponsDatabase", &Give<&ConfigData::WeaponsDatabase>},
    {"ShelterConfigurations", &Give<&ConfigData::ShelterConfigurations>},
    {"CustomLodBundleConfig", &Give<&ConfigData::customLodBundleConfig>},
    {"WorldLootSpawnConfigsSet", &Give<&ConfigData::worldLootSpawnConfigsSet>},
    {"SafeHouseConfig", &Give<&ConfigData::safeHouseConfig>},
    {"ResourceIconSettings", &Give<&ConfigData::resourceIconSettings>},
    {"DayNightCycleConfig", &Give<&ConfigData::DayNightCycleConfig>},
    {"IPerformanceTestTemplateStorage", &Give<&ConfigData::PerformanceTestStorage>},
    {"RenderQueueConfig", &Give<&ConfigData::RenderQueueConfig>},
    {"GoalPlannerManagerSettings", &Give<&ConfigData::GOAPSettings>},
    {"AssetDatabase", &Give<&ConfigData::AssetDatabase>},
    {"MissionMessageConfigurations", &Give<&ConfigData::missionMessageConfigurations>},
    {"SceneAttributeConfigs", &Give<&ConfigData::SceneAttributeConfigs>},
    {"ScenePropsStatistic", &Give<&ConfigData::PropsStatistic>},
    {"UnitDropConfig", &Give<&ConfigData::UnitDropSettings>},
    {"PlayerRepositioningConfig", &Give<&ConfigData::PlayerSpawnPointConfig>},
    {"LeaderboardViewConfiguration", &Give<&ConfigData::LeaderboardConfigurations>},
    {"ProgressBarPopupConfiguration", &Give<&ConfigData::ProgressBarConfig>},
    {"MissionCompletePopupConfiguration", &Give<&ConfigData::missionCompleteConfig>},
    {"MissionChainsDatabase", &Give<&ConfigData::MissionChainSetDatabase>},
    {"ChallengesConfigurations", &Give<&ConfigData::ChallengesConfigurations>},
    {"EncountersConfigurations", &Give<&ConfigData::EncountersConfigurations>},
    {"LayersConfig", &Give<&ConfigData::UnitlayersConfig>},
    {"UnitSettings", &Give<&ConfigData::UnitSettings>},
    {"OutpostConfigurations", &Give<&ConfigData::OutpostsDatabase>},
    {"AllUnitsDatabase", &Give<&ConfigData::Units>},
    {"CityCrowdConfiguration", &Give<&ConfigData::CityCrowdConfiguration>},
    {"TornadoConfigsSet", &Give<&ConfigData::TornadoConfigsSet>},
    {"EnvironmentEffectConfigSet", &Give<&ConfigData::EnvironmentEffectConfigSet>},
    {"NightButterflyConfiguration", &Give<&ConfigData::NightButterflyConfig>},
    {"CrimeConfigSet", &Give<&ConfigData::CrimeConfig>},
    {"PassengerDropBehaviourConfig", &Give<&ConfigData::PassengerDropBehaviourConfig>},
    {"PoliceSystemConfig", &Give<&ConfigData::PoliceSystemConfig>},
    {"PoliceCategoryConfig", &Give<&ConfigData::PoliceCategoryConfig>},
    {"IWeatherConfigurations", &Give<&ConfigData::WeatherConfig>},
    {"IFreePlayEventsConfiguration", &Give<&ConfigData::FreePlayEventsConfig>},
    {"HealthObjectConfigurations", &Give<&ConfigData::HealthObjectConfigurations>},
    {"NicknameConfiguration", &Give<&ConfigData::NicknameObjectConfigurations>},
    {"RoosterConfigSet", &Give<&ConfigData::roosterConfigSet>},
    {"CarTrafficConfigurations", &Give<&ConfigData::CarTrafficConfigurations>},
    {"CarAIConfiguration", &Give<&ConfigData::CarAIConfiguration>},
};

// The order in which services are initialised and ticked, in groups. A service missing here is never bound.
constexpr std::string_view s_services = R"(
Configs: ConfigProviderService ThirdPersonCameraConfig DecalConfig WeaponsDatabase ShelterConfigurations
    ConversationDatabaseConfiguration UnitNamesConfiguration ConversationTypingConfiguration InventoryConfiguration
    VehicleConfiguration WorldLootSpawnConfiguration CustomLodBundleConfig WorldLootSpawnConfigsSet SafeHouseConfig
    ResourceIconSettings CustomLodConfigurations
SceneLoader: SceneLoader
Others: NeedInitializeManager
ViewAnchorsProvider: ViewAnchorProviderService
VisualNotifications: VisualNotificationsService
CombatMessagesReceiver: CombatMessagesReceiver
PoolStorage: EffectsDictionaryStorage PooledElementDictionaryStorage PoolsStorage SpawnLootManager
    StaticCollectableFactory
DayNightCycle: DayNightCycleConfig DayNightCycle
UnitReactionsFactory: UnitReactionsFactory
TriggerableActionsFeature: TriggerableActionsQueueController TriggerableActionsInitializer
MapServices: MapIconFactory MapTickableController MapPlayerIconController MapPlayerMarkerController
    MapLineDrawer MapStorage NavigationPathFactory NavigationMarkerStorage NavigationWaypointStorage
    FootNavigationService ActivitySelectionStorage ActivitySearchService ActivitySelectionService
HeroRules: HeroRules
SafeHouseServices: SafeHouseService SafeHouseStatusStorage SafeHouseTeleportingService
    SafeHouseNpcTriggerService SafeHouseNavigator
WorldServicies: WorldProvider
PerformanceTestService: IPerformanceTestTemplateStorage PerformanceTestFactory PerformanceTestService
MaterialRenderQueueFeature: RenderQueueConfig RenderQueueConfigurations MaterialRenderQueueService
    MaterialRenderQueueController
Others: IAudioConfigProvider WorldAreaStorage GlobalActivitiesAggregator MockCampaignLevelProvider CustomLodManager
    UnitAreaRepository NpcAttackersRepository GoalPlannerManagerSettings GoalPlannerManager TutorialService
    SkillTutorialService InGameTimeObserver AssetDatabase MissionMessageConfigurations SceneAttributeConfigs GameObjectFactory
    AsyncPoolFactory AsyncPoolStorage ScenePropsStatistic WorldResourcesInitializer SystemTimeProvider
    DeviceSettingsProvider JsonSerializer GameStateSerializer GameStateStorage GameConfigModifier GameConfigProvider
    AppBuildInfoProvider GameConfiguration ContentPackConfiguration ChestConfiguration CharacterConfiguration
    CharacterSkillConfiguration GadgetConfiguration GadgetSkillConfiguration CharacterSkinConfiguration
    UnitDropConfig OfferConfiguration ShopProductConfiguration ShopConfiguration ShopAdsConfiguration
    GameSettingsConfiguration GameFeaturesConfiguration CampaignConfiguration SideMissionMetaConfiguration
    PersistentHealthConfiguration RateUsConfiguration AdjustEventsConfiguration CharacterUnlockConfiguration
    DailyRewardConfiguration PromoCharactersConfiguration AdConfiguration AppLovinAdConfiguration
    QualitySettingsConfiguration HeroSquadConfiguration GoodPerformanceDetectedEventConfiguration
    EncounterMissionConfiguration FeatureUnlockConfiguration DecalConfiguration PlayerRepositioningConfig
    PlayerRepositioningConfiguration FreePlayStatusConfiguration MapConfiguration NavigationConfiguration
    RenderGameOnViewsConfiguration
CustomReviewScreenService: CustomReviewScreenService
InteractableButtonsService: InteractableButtonViewFactory InteractableButtonsService
Others: FadePopupService CountdownPopupService LaunchMissionCountdownService LeaderboardViewConfiguration
    LeaderboardViewService
ProgressBarPopupService: ProgressBarPopupController ProgressBarPopupConfiguration
CounterPopupService: CounterPopupController
MissionStatusPopupService: MissionCompletePopupPresenter MissionCompletePopupConfiguration
Others: DecalManager ShelterProvider ShelterActivationService ShelterAvailabilityUpdateSystem DistrictConfiguration
    DistrictProgressionConfiguration DistrictProgressionConfigProvider MissionChainsDatabase
    ChallengesConfigurations EncountersConfigurations LanguageSettingsConfiguration
    WeaponAgainstVehicleConfiguration LayersConfig UnitSettings NpcTargetsStorage CashIconConfiguration
    InternalStatsProvider ResourceFlowMediator
PassengerControlModule: PassengerControlModule
Others: VehicleAvailableService VehicleIndicatorsService ResourceModel PriceModel ContentModel ChestModel
    CharacterSkillTreeModel GadgetSkillTreeModel CharacterPrioritizedSkillsModel CharacterSetFactory
    CharacterFactory GadgetFactory SkillFactory CharacterSkinFactory CharacterSkinGoalFactory
    DistrictProgressionCounterFactory ConditionFactory ScreenSpaceIndicatorsFactory PointOfInterestMediatorFactory
    PointsOfInterestStorage WorldSpriteFactory
OutpostsCoreService: OutpostConfigurations OutpostProgressService OutpostsExploreService
WavesServices: WaveConfigurationConverter WaveEntityFactory WaveControllerFactory WaveControllerSetFactory BeatenEnemies
MissionServices: LastCollectedRewardStorage MissionObjectivePresenterProvider LaunchMissionMethodFactory
    MissionAcceptAwaiterFactory MissionsAcceptorFactory MissionEntityFactory FailMissionStageListenerFactory
    MissionStageFactory MissionActionFactory MissionFactory MissionWrapperFactory MissionChainsService
OutpostsService: OutpostInstanceFactory OutpostsService FunImplementationOutpostConditions
ChallengesService: ChallengesService ChallengeInstanceFactory
Others: GameService ContentService CharacterProvider GadgetProvider GadgetService CharacterService CharacterSkillService
    GadgetSkillService CharacterSkinService CashViewService OfferService ShopService ClosestEncounterProvider
    HeroSquadService HeroSquadMediator ContentAnalyticService EncounterInstanceFactory UnitDropService
    PlayerDropService MissionChainProgressService ChallengeProgressService SideMissionProgressProvider
    SideMissionProgressService EncounterProgressProvider EncounterProgressService FreePlayEventsProgressProvider
    FreePlayEventsProgressService PriceService TutorialProgressService SafeHouseProgressService
    VehiclesProgressService DailyRewardProvider DailyRewardService QualityIndexService PlayerTagsService
    CheatService AdCheats PlayerUnitCheats ActivityStatsProvider ViewNavigationTrackingService GameRenderService
    ViewInfoProvider TutorialTargetObjectRegistry NPCMovementSynchronizer NpcProvider NpcAggroStatusProvider
    CashViewDecorator PerformanceTrackingMonitor AdReadinessMonitoringService PerformanceService
    DetailLimiter
    MissionMessagePresenter GameObjectRegistry NoInternetChecker CutsceneManager StoryScenes GameEventTrackSystem
    CameraSensitivityService DestroyableProvider
MeshServices: UnitMeshService CarMeshService
HintService: UIHintsService
PlayerInput: InputService
LevelProviders: AllUnitsDatabase
CheatServices: NpcCheatService
DebugOptions: LazyCheatOptionsLoader AdCheatOptions CashCheatOptions PlayerCheatOptions VehicleCheatOptions
    EncountersCheatOptions WeaponCheatOptions RenderingCheatOptions CheatOptions AnalyticCheatOptions
    ANRCheatOptions UserSampleCheatOptions QualityCheatOptions UnitInventoryCheatOptions LanguageCheatOptions
    CrimeStarsCheatOptions DayNightCycleCheatOptions NumericHealthBarCheatOptions CombatMessagesCheatOptions
    GameStateCheatOptions PerformanceInfoCheatOptions DebugPanelVisibilityMonitor EnemyAICheatOptions
    CarCameraCheatOptions MeshScanOptions MinimapCheatOptions OutpostCheatOptions NpcCheatOptions
    ChallengesCheatOptions DynamicObjectsCheatOptions AssetsTestCheatOptions ShaderCheatOptions
    NavigationCheatOptions SafeHouseCheatOptions LinesCheatOptions
Others: SceneService
CityCrowdService: CityCrowdConfiguration CityCrowdStopAreaStorage CityCrowdSpawner CityCrowdService
UnitsAIServices: AgentActionFactory AgentGoalFactory UnitAgentStorage UnitAgentsGlobalMemoryBuilder AgentFactory
    NpcLogicUpdateManager
UnitsServices: IMovementStateMachineFactoryConfiguration AbstractMovementStateMachineFactory
    UnitsPoolConfigurations UnitPool UnitSkinPool UnitFactory PlayerProvider PlayerSkillsObserver
QteServices: QuickTimeEventStepsFactory QuickTimeEventFactory
CameraManager: PlayerTransformFollower AbstractCameraManager CameraInputProxy
Others: ApplicationPauseService
UnitInventory: UnitInventoryService UnitInventoryViewService UnitInventoryConfiguration
    UnitInventoryViewConfiguration DefaultUnitInventoryConfiguration
PaymentService: PaymentService PaymentCurrencyEarnService PaymentResourceEarnService
TimeServices: GlobalPlaytimeService SessionTimeService TimeService
TornadoServices: TornadoConfigsSet TornadoGrabControllerFactory TornadoFactory TornadoService
EnvironmentEffects: EnvironmentEffectConfigSet EnvironmentEffectService
Others: PlayerFactory GameMigrateService
NightButterfly: NightButterflyConfiguration NightButterflySpawner NightButterflyService
SceneGrid: SceneGridConfiguration SceneGridService DynamicObjectsGroupFactory DynamicObjectsService
    DynamicObjectsCheatService
Others: ConversationService ConversationInfoProvider
Crime: CrimeConfigSet CrimeObserver CrimeRepository CrimeDetectionResolver CrimeStarsSystem
PassengerDropBehaviourFactory: PassengerDropBehaviourConfig PassengerDropBehaviourFactory
PoliceSystem: PoliceSystemConfig PoliceCategoryConfig PoliceSpawnPointsProvider PoliceEntityStorage
    PoliceWaveStorage PoliceEntityRegistry PoliceReserve PoliceSpawnerFactory PoliceDespawnManager PoliceSpawnerManager
    PoliceSystem
WeatherSystem: IWeatherConfigurations DefaultWeatherInterrupter WeatherFactory WeatherResolver WeatherSystem
    WeatherNews
FreePlayEvents: IFreePlayEventsConfiguration FreePlayEventsFactory FreePlayEventsSystem
HealthObjectServices: HealthObjectConfigurations HealthObjectFactory HealthObjectProvider
NicknameObjectServices: NicknameConfiguration NicknameObjectFactory NicknameObjectProvider
RoosterComponents: RoosterConfigSet RoosterFactory RoosterFightService
Others: CrosshairService
UnitConditionResolver: UnitConditionResolverFactory
InteractionObjectsService: InteractionActionFactory InteractionTriggerMethodFactory InteractionTriggerFactory
Others: InteractableOfferStorage PlayerRespawnPositionStorage LastPlaceObserver PlayerRepositioningService ReviveCharacterRequest
    ReviveCharacterService FreePlayStatusProvider EncounterMissionActionsChain EncountersService TimeScaleService
    ContentToLocalizationIdConverter PriceViewModelFactory ContentItemViewModelFactory
    RewardForMissionViewModelFactory PlayerTemporaryWeaponInventory PlayerPersistentWeaponInventory
    PlayerWeaponInventoryService WeaponPool CollectableStaticManager PersistentWorldLootSpawnService
    DeathPenaltyService RestoreHealthService UnitStand
Controllers: PlayerUnitController PlayerDeathController MissionChainsController RideMarker ChallengesController
    MusicController EnvironmentController CameraController EncountersController FreePlayEventController
    EncounterMissionAnalyticController VehicleWeaponAnalyticController SceneGridController NavigationController
    OutpostsController NpcHealthController DistrictDeedsObserver DistrictProgressService GameMetricController PerformanceReporterController
    DynamicPerformanceController ApplicationMemoryController LanguageService CityCrowdController FirstCrowd
    ActivitySelectionController SafeHouseController
Others: UnitsMovementManager
RoadTrafficServices: CarTrafficConfigurations CarAIConfiguration CarVehicleManager CarFactory CarPool
    TrafficLightService RoadsSystemService SearchRoadObjectsService CarTrafficService
)";

}  // namespace

// The container receives plain pointers to the authored objects and, in one case, to a part of
// one. The objects behind configData must therefore stay alive and in place for as long as the
// services use them.
void GlobalScopeInstaller::Configure(LifetimeScopeBuilder& builder, ConfigData& configData) {
    // Paired with the event at the end. If binding throws, the end event isn't written, so a
    // beginning without an end shows that the start broke off in here.
    TechFunnelLogger::WriteEvent("GlobalInstaller.Begin");
    // The logger is the one service bound outside the list, ahead of all the others. The choice is
    // made at run time, so both classes are compiled into either kind of build.
    if (Application::IsDevelopmentBuild()) {
        builder.Bind<ILogger, DefaultLogger>();
    } else {
        builder.Bind<ILogger, MockLogger>();
    }
    // The stream needs a std::string, hence the copy of the view. It is read once and discarded
    // when Configure returns.
    std::istringstream services{std::string(s_services)};
    // Reading with >> splits at spaces and line breaks alike, so the line layout and indentation
    // of the list mean nothing. Its first words come out as "Configs:", "ConfigProviderService"
    // and "ThirdPersonCameraConfig". Nothing filters repeats: a name written twice would go
    // through its binding twice.
    for (std::string service; services >> service;) {
        // Only the colon marks a group, and it has to touch the word. In "Configs :" the word
        // "Configs" would be taken for a service. The group's name isn't used any further, which
        // is why "Others:" can occur many times.
        if (service.ends_with(':')) continue;  // name of a group
        // The match is exact, including upper and lower case. This table is asked first, so a name
        // entered in s_given never reaches the branches below. For example, "CrimeConfigSet" is
        // found and leads to Give with the field CrimeConfig, whereas "CrimeObserver" is not found
        // and falls through to Binding::Install.
        if (auto given = s_given.find(service); given != s_given.end()) {
            // Calls the Give that was made for this field; it throws if the field is null.
            given->second(builder, configData);
        } else if (service == "ConfigProviderService") {
            // Needs its own branch because it takes an argument that only this method can supply.
            // Entries() is evaluated right here, near the start of the run, so a field assigned to
            // configData later on wouldn't be in the list.
            builder.Bind<IConfigProviderService, ConfigProviderService>().With(configData.Entries());
        } else if (service == "IAudioConfigProvider") {
            // Static, because the container keeps a pointer to the provider after this method has
            // returned. The optional leaves it unbuilt until the two templates are at hand.
            static std::optional<AudioConfigProvider> audio;
            // emplace builds the provider anew on each call of Configure. A static with an
            // initialiser would hold on to the templates of the first call. The new provider
            // replaces the old one at the same address, so a container filled by an earlier call
            // must no longer be using it.
            audio.emplace(*configData.MusicManagerPrefab, *configData.SoundsManagerPrefab);
            // Bound by address under the interface alone, so services can't ask for the concrete
            // AudioConfigProvider. The object belongs to the static above and not to the
            // container.
            builder.Bind<IAudioConfigProvider>(&*audio);
        } else if (service == "IMovementStateMachineFactoryConfiguration") {
            // Binds a part of UnitSettings as a service of its own. UnitSettings stands earlier in
            // the list, so Give has already refused a null by the time it is dereferenced here.
            // Keep that order when moving names around.
            builder.Bind<IMovementStateMachineFactoryConfiguration>(
                &configData.UnitSettings->movementStateMachineConfig);
        } else {
            // Settings tuned by developers must be available before the first service reads them.
            if (service == "QuickTimeEventStepsFactory") {
                // The service's name serves only as a marker for the moment: the storage is
                // constructed when the loop arrives here, and the service itself is then installed
                // as usual. Removing or renaming it in the list would drop this call as well, and
                // moving it would shift the moment. The build info is a temporary made just for
                // this call, separate from the AppBuildInfoProvider that the list binds.
                DevelopmentSettingsStorage::Construct(*configData.DefaultDevelopmentSettingsPresets,
                                                      AppBuildInfoProvider());
            }
            // The usual case: the service is known only by its name, and no header of it is needed
            // here. GameMigrateService, for example, arrives under the same name that its BINDING
            // block in GameMigrateService.cpp uses. Renaming such a service means changing both
            // places.
            Binding::Install(service, builder);
        }
    }
    // Reached only when the whole list has been bound. It speaks for the bindings alone and says
    // nothing about whether the services have been initialised.
    TechFunnelLogger::WriteEvent("GlobalInstaller.End");
}

}  // namespace game
