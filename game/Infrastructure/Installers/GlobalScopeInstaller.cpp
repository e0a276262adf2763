/*
 * Fills the global container from one ordered text list of service names. Configure reads the list
 * word by word and skips the group labels; a name found in s_given is bound to the authored object
 * held in ConfigData, three names are bound by hand because they need something out of ConfigData,
 * and the rest are left to Binding::Install. The order of the words is the order of binding, so
 * moving a name changes when its service gets its turn. An exception on the way ends the walk and
 * leaves the later names unbound.
 */
#include "game/Infrastructure/Installers/GlobalScopeInstaller.h"

#include <functional>
#include <map>
#include <optional>
#include <sstream>

#include "engine/base/Errors.h"
#include "game/Analytic/TechFunnelLogger.h"
#include "game/Audio/Core/AudioConfigProvider.h"
#include "game/Audio/Sounds/SoundsDatabase.h"
#include "game/CameraThirdPerson/ThirdPersonCameraConfig.h"
#include "game/DefaultUtils/ServiceData.h"
#include "game/Features/CityCrowd/CityCrowdConfiguration.h"
#include "game/Features/Conversations/Configurations/ConversationDatabaseConfig.h"
#include "game/Features/Crime/CrimeConfigSet.h"
#include "game/Features/Crosshair/CrosshairConfig.h"
#include "game/Features/CustomLod/CustomLodBundleConfig.h"
#include "game/Features/DayNightCycle/DayNightCycleConfig.h"
#include "game/Features/EnvironmentEffects/EnvironmentEffectConfigSet.h"
#include "game/Features/HealthObjects/HealthObjectConfigurations.h"
#include "game/Features/Map/MapConfig.h"
#include "game/Features/Navigation/NavigationConfig.h"
#include "game/Features/Nicknames/NicknameConfiguration.h"
#include "game/Features/NightButterfly/NightButterflyConfiguration.h"
#include "game/Features/PerformanceTest/PerformanceTestTemplateStorage.h"
#include "game/Features/PlayerRepositioning/PlayerRepositioningConfig.h"
#include "game/Features/Police/PassengerDropBehaviourConfig.h"
#include "game/Features/Police/PoliceCategoryConfig.h"
#include "game/Features/Police/PoliceSystemConfig.h"
#include "game/Features/RenderQueue/RenderQueueConfig.h"
#include "game/Features/RoosterFight/RoosterConfigSet.h"
#include "game/Features/SafeHouse/SafeHouseConfig.h"
#include "game/Features/SceneGrid/SceneGridConfig.h"
#include "game/Features/ScoreBoard/LeaderboardViewConfiguration.h"
#include "game/Features/ScreenSpaceIndicators/IndicatorsConfig.h"
#include "game/Features/Shelters/ShelterConfigurations.h"
#include "game/Features/Spawners/UnitDropConfig.h"
#include "game/Features/Spawners/WorldLootSpawnConfigsSet.h"
#include "game/Features/Tornado/TornadoConfig.h"
#include "game/Features/Traffic/CarAIConfiguration.h"
#include "game/Features/Traffic/CarTrafficConfigurations.h"
#include "game/Features/Tutorial/Configurations/TutorialConfiguration.h"
#include "game/Features/Weather/WeatherConfig.h"
#include "game/Features/WorldSprite/UnitSpritesConfig.h"
#include "game/GameServices/AppBuildInfoProvider.h"
#include "game/GameServices/Challenges/ChallengesConfigurations.h"
#include "game/GameServices/DevelopSettings/DevelopmentSettings.h"
#include "game/GameServices/DevelopSettings/DevelopmentSettingsPresets.h"
#include "game/GameServices/Encounters/EncountersConfigurations.h"
#include "game/GameServices/FreePlayEvents/FreePlayEventsConfig.h"
#include "game/GameServices/Mission/Configurations/MissionChainsDatabase.h"
#include "game/GameServices/Narrative/MissionMessageConfigurations.h"
#include "game/GameServices/Outposts/OutpostConfigurations.h"
#include "game/Infrastructure/AssetFactory/AssetDatabase.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Other/ScenePropsStatistic.h"
#include "game/Project/Configs/Scripts/Game/LevelsSchemes/BuildSpritesConfig.h"
#include "game/Project/Configs/Scripts/Game/LevelsSchemes/MainThemesSettings.h"
#include "game/Settings/AdjustEventsConfig.h"
#include "game/Settings/CombatMessagesViewSettings.h"
#include "game/Settings/ConfigData.h"
#include "game/Settings/FailReasonToLocalizationIdConfig.h"
#include "game/Settings/FreePlayStatusConfig.h"
#include "game/Settings/LaunchMissionCountdownSettings.h"
#include "game/Settings/NickNamesConfig.h"
#include "game/Settings/PlayerInputSettings.h"
#include "game/Settings/ProductEventFilterConfig.h"
#include "game/Settings/RenderGameOnViewsConfig.h"
#include "game/Settings/ResourcesView/ResourceIconSettings.h"
#include "game/Settings/ResourcesView/ResourcesViewSettings.h"
#include "game/Settings/SceneAttributeConfigs.h"
#include "game/Settings/ShaderSettings.h"
#include "game/Settings/UnitPrefabsSettings.h"
#include "game/Settings/UnitsSkillsDictionary.h"
#include "game/UI/Services/MissionCompletePopupConfiguration.h"
#include "game/UI/Services/ProgressBarPopupConfiguration.h"
#include "game/UI/ViewMediators/Utility/ContentToLocalizationIdConfig.h"
#include "game/UI_Implementations/Popups/EnemiesHealth/HealthBarConfiguration.h"
#include "game/UI_Implementations/Popups/Notification/NotificationConfig.h"
#include "game/UI_Implementations/Screens/Shop/ShopConfig.h"
#include "game/Units/AI/Planner/GoalPlannerManagerSettings.h"
#include "game/Units/AllUnitsDatabase.h"
#include "game/Units/CoreUnit/Damage/ImpactEffectsSettings.h"
#include "game/Units/CoreUnit/Damage/UnitDamageHandlersConfig.h"
#include "game/Units/CoreUnit/Damage/UnitDamageSendersConfig.h"
#include "game/Units/CoreUnit/Movement/LayersConfig.h"
#include "game/Units/CoreUnit/Settings/UnitSettings.h"
#include "game/Units/CoreUnit/Skills/Search/TargetsSearchConfig.h"
#include "game/Units/Factory/UnitPoolConfig.h"
#include "game/Units/Shooter/Decals/DecalConfig.h"
#include "game/Units/TestShooterMechanics/WeaponsDatabase.h"
#include "game/Vehicles/VehicleSettings.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/UnitInventory/UnitInventorySetConfig.h"

namespace game {
namespace {

/// An authored object, known by its interfaces and by itself.
template <auto Field> void Give(LifetimeScopeBuilder& builder, ConfigData& configData) {
    // Field is a pointer to member given as a template argument, so Give<&ConfigData::DecalConfig>
    // is a function of its own that reads configData.DecalConfig. Since the field is part of the
    // type and not a parameter, the instantiations share one signature and fit into one map of
    // Giver. The auto* demands a raw pointer: a field held by value or by smart pointer would not
    // compile here.
    auto* config = configData.*Field;
    // A field that was left empty stops the installation at this name, instead of being bound as
    // null and failing later in some service that uses it. The message names the key of the type,
    // not the field. Writing decltype(*config) is harmless with a null pointer, because decltype
    // looks at the type and does not evaluate the expression.
    if (config == nullptr)
        throw InvalidOperationError("The configuration has no " + NameOf(KeyOf<decltype(*config)>()));
    // Decided at compile time by whether the config's class declares a nested type called
    // Implemented. The pointer is taken off first, because decltype(config) is a pointer type and
    // has no members. The branch not chosen is discarded in the template, so it need not fit the
    // type. Dropping Implemented from a class still compiles, but its config then silently loses
    // the binding by interface.
    if constexpr (requires { typename std::remove_pointer_t<decltype(config)>::Implemented; }) {
        // One object serves both kinds of request: AsSelf adds the concrete type, which
        // BindInterfacesTo by its name does not cover, so a service may ask for the config by
        // interface or by class.
        builder.BindInterfacesTo(config).AsSelf();
    } else {
        // Known by its own type only, so a service has to ask for the class of the field itself.
        builder.Bind(config);
    }
}

using Giver = void (*)(LifetimeScopeBuilder& builder, ConfigData& configData);
// Leads from a name in the service list to the function that binds the matching field. The field
// is often called something else: GoalPlannerManagerSettings reads GOAPSettings, and
// PlayerRepositioningConfig reads PlayerSpawnPointConfig. The compiler does not compare the key
// with the field, so a wrong pair would bind another object under that object's own type. The
// map's sorted order has no influence on binding, which follows the list, and an entry whose name
// is absent from the list is not used. The string_view keys rely on literals, which live as long
// as the program.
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

// The order in which services are initialised and ticked, by groups. A service that isn't here is never bound.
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
    DailyRewardConfiguration AdConfiguration AppLovinAdConfiguration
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
WavesServices: WaveConfigurationConverter WaveEntityFactory WaveControllerFactory WaveControllerSetFactory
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
    MissionMessagePresenter GameObjectRegistry NoInternetChecker CutsceneManager GameEventTrackSystem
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
    NavigationCheatOptions SafeHouseCheatOptions
Others: SceneService
CityCrowdService: CityCrowdConfiguration CityCrowdStopAreaStorage CityCrowdSpawner CityCrowdService
UnitsAIServices: AgentActionFactory UnitAgentStorage UnitAgentsGlobalMemoryBuilder AgentFactory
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
    PoliceWaveStorage PoliceEntityRegistry PoliceSpawnerFactory PoliceDespawnManager PoliceSpawnerManager
    PoliceSystem
WeatherSystem: IWeatherConfigurations DefaultWeatherInterrupter WeatherFactory WeatherResolver WeatherSystem
FreePlayEvents: IFreePlayEventsConfiguration FreePlayEventsFactory FreePlayEventsSystem
HealthObjectServices: HealthObjectConfigurations HealthObjectFactory HealthObjectProvider
NicknameObjectServices: NicknameConfiguration NicknameObjectFactory NicknameObjectProvider
RoosterComponents: RoosterConfigSet RoosterFactory RoosterFightService
Others: CrosshairService
UnitConditionResolver: UnitConditionResolverFactory
InteractionObjectsService: InteractionActionFactory InteractionTriggerMethodFactory InteractionTriggerFactory
Others: InteractableOfferStorage PlayerRespawnPositionStorage PlayerRepositioningService ReviveCharacterRequest
    ReviveCharacterService FreePlayStatusProvider EncounterMissionActionsChain EncountersService TimeScaleService
    ContentToLocalizationIdConverter PriceViewModelFactory ContentItemViewModelFactory
    RewardForMissionViewModelFactory PlayerTemporaryWeaponInventory PlayerPersistentWeaponInventory
    PlayerWeaponInventoryService WeaponPool CollectableStaticManager PersistentWorldLootSpawnService
    DeathPenaltyService RestoreHealthService UnitStand
Controllers: PlayerUnitController PlayerDeathController MissionChainsController ChallengesController
    MusicController EnvironmentController CameraController EncountersController FreePlayEventController
    EncounterMissionAnalyticController VehicleWeaponAnalyticController SceneGridController NavigationController
    OutpostsController NpcHealthController GameMetricController PerformanceReporterController
    DynamicPerformanceController ApplicationMemoryController LanguageService CityCrowdController
    ActivitySelectionController SafeHouseController
Others: UnitsMovementManager
RoadTrafficServices: CarTrafficConfigurations CarAIConfiguration CarVehicleManager CarFactory CarPool
    TrafficLightService RoadsSystemService SearchRoadObjectsService CarTrafficService
)";

}  // namespace

// Binds the services in the order of s_services, writing into builder as it goes. Objects out of
// configData are passed on as pointers, so they have to outlive whatever is resolved from the
// container. To add an ordinary service, its name goes into the list; to add an authored config,
// it also needs a field in ConfigData and an entry in s_given. There is no check for repeated
// names, so a name listed twice goes through the same binding twice.
void GlobalScopeInstaller::Configure(LifetimeScopeBuilder& builder, ConfigData& configData) {
    // Written before the first binding, so that a failure inside the loop still leaves a trace of
    // where the start had got to.
    TechFunnelLogger::WriteEvent("GlobalInstaller.Begin");
    // The stream needs a std::string, so the constant text is copied once. The braces matter: with
    // round brackets in their place the line would declare a function named services and not a
    // stream.
    std::istringstream services{std::string(s_services)};
    // Reading with >> splits at white space of whatever length, so the line breaks and the
    // indentation in the list are only for the reader. The loop ends when no further word can be
    // read, and the line break at the end of the text gives no empty name.
    for (std::string service; services >> service;) {
        // The colon has to touch the label. In "SceneLoader: SceneLoader" the first word is
        // skipped and the second is bound. Written as "Crime :", the word Crime would be taken for
        // a service and only the lone colon skipped. As labels are thrown away, a label such as
        // Others may be used again and again, and renaming one has no effect.
        if (service.ends_with(':')) continue;  // a group's name
        // The map is asked first, so an entry there wins over the cases below. DecalConfig, for
        // example, is found and goes to Give<&ConfigData::DecalConfig>; SceneLoader is not found,
        // matches none of the special names and ends up at Binding::Install.
        if (auto given = s_given.find(service); given != s_given.end()) {
            // Calls the chosen instantiation of Give, which throws InvalidOperationError if the
            // field is null. That exception is not caught here and ends Configure.
            given->second(builder, configData);
        } else if (service == "ConfigProviderService") {
            // Bound here because Binding::Install is given just the name and the builder, while
            // this service also needs the entries of configData. Its name is the first in the
            // list, so it is bound ahead of the other services.
            builder.Bind<IConfigProviderService, ConfigProviderService>().With(configData.Entries());
        } else if (service == "IAudioConfigProvider") {
            // Static because the container is given just the address of the provider. An ordinary
            // local would be destroyed at the end of this branch and leave that address pointing
            // at nothing. The optional starts empty, as the provider cannot be built before the
            // prefabs are at hand.
            static std::optional<AudioConfigProvider> audio;
            // On a second run of Configure, emplace destroys the old provider and builds the new
            // one in the same place. A pointer taken from the earlier run would then lead to the
            // new provider, so two global scopes cannot have different audio settings at the same
            // time. Both prefab pointers are dereferenced and have to be set beforehand; this path
            // does not go through the null check in Give.
            audio.emplace(*configData.MusicManagerPrefab, *configData.SoundsManagerPrefab);
            // Star and ampersand together give the address of the provider inside the optional,
            // not of the optional. It is bound under the interface alone, which is also what
            // InitializeSingletonesState asks for.
            builder.Bind<IAudioConfigProvider>(&*audio);
        } else if (service == "IMovementStateMachineFactoryConfiguration") {
            // The configuration is a member inside UnitSettings and not a pointer field of
            // ConfigData, so Give cannot serve it. UnitSettings must not be null here. The list
            // sees to that by its order: the name UnitSettings comes earlier, and Give throws
            // there if the field is empty. Moving this name ahead of UnitSettings would lose that
            // check. The pointer leads into the settings object, which therefore has to live as
            // long as the binding is used.
            builder.Bind<IMovementStateMachineFactoryConfiguration>(
                &configData.UnitSettings->movementStateMachineConfig);
        } else {
            // What developers have tuned has to be there before the first service asks for it.
            if (service == "QuickTimeEventStepsFactory") {
                // An extra step tied to one name, not a replacement for its binding: after it,
                // QuickTimeEventStepsFactory still goes on to Binding::Install. The moment depends
                // on where that name stands in the list, so moving the name moves this step too,
                // and removing it means that the storage is not constructed here. The presets are
                // dereferenced and have to be set. The build info provider is made on the spot,
                // because the container is still being filled and cannot be asked for one; it is
                // separate from the AppBuildInfoProvider that the list binds.
                DevelopmentSettingsStorage::Construct(*configData.DefaultDevelopmentSettingsPresets,
                                                      AppBuildInfoProvider());
            }
            // The ordinary case. The name in the list has to match the name the service is
            // registered under, letter for letter, because it is plain text that the compiler
            // cannot check. A misspelt config name also lands here, since it is no longer found in
            // s_given.
            Binding::Install(service, builder);
        }
    }
    // Written only when the whole list has been gone through. If Give or a binding throws, the
    // funnel shows GlobalInstaller.Begin without this event, which tells a failed installation
    // from one that finished.
    TechFunnelLogger::WriteEvent("GlobalInstaller.End");
}

}  // namespace game
