#include "game/Settings/ConfigData.h"

#include "engine/scene/SceneObject.h"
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
#include "game/GameServices/Challenges/ChallengesConfigurations.h"
#include "game/GameServices/DevelopSettings/DevelopmentSettingsPresets.h"
#include "game/GameServices/Encounters/EncountersConfigurations.h"
#include "game/GameServices/FreePlayEvents/FreePlayEventsConfig.h"
#include "game/GameServices/Mission/Configurations/MissionChainsDatabase.h"
#include "game/GameServices/Narrative/MissionMessageConfigurations.h"
#include "game/GameServices/Outposts/OutpostConfigurations.h"
#include "game/Infrastructure/AssetFactory/AssetDatabase.h"
#include "game/Other/ScenePropsStatistic.h"
#include "game/Project/Configs/Scripts/Game/LevelsSchemes/BuildSpritesConfig.h"
#include "game/Project/Configs/Scripts/Game/LevelsSchemes/MainThemesSettings.h"
#include "game/Settings/AdjustEventsConfig.h"
#include "game/Settings/CombatMessagesViewSettings.h"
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
#include "game/Units/Inventory/InventoryConfigData.h"
#include "game/Units/Shooter/Decals/DecalConfig.h"
#include "game/Units/TestShooterMechanics/WeaponsDatabase.h"
#include "game/Vehicles/VehicleSettings.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/UnitInventory/UnitInventorySetConfig.h"

namespace game {

DESCRIBE(ConfigData, PrefabsSettings, InputSettings, UnitPoolConfig, DefaultDevelopmentSettingsPresets,
         customLodBundleConfig, GOAPSettings, PerformanceTestStorage, PropsStatistic, SoundsManagerPrefab,
         MusicManagerPrefab, RenderQueueConfig, ShaderSettings, serviceData, buildSprites, AdjustEventsConfig,
         ProductEventFilterConfig, resourcesViewSettings, resourceIconSettings, ContentToLocalizationIdConfig,
         FailReasonToLocalizationIdConfig, HealthBarSettings, IndicatorsConfig, unitSpritesConfig, CrosshairConfig,
         MapConfig, RenderGameOnViewsConfig, ShopConfig, NotificationConfig, ProgressBarConfig,
         HealthObjectConfigurations, NicknameObjectConfigurations, LeaderboardConfigurations, NickNamesConfig,
         missionCompleteConfig, MissionChainSetDatabase, OutpostsDatabase, ChallengesConfigurations,
         EncountersConfigurations, SceneAttributeConfigs, PlayerSpawnPointConfig, FreePlayStatusConfig, Units,
         InventoryConfigData, CameraConfig, DamageHandlersConfig, DamageSendersConfig, UnitSettings, SearchTargetConfig,
         UnitlayersConfig, SkillDecoders, DecalConfig, CrimeConfig, ShelterConfigurations, WeaponsDatabase,
         UnitDropSettings, launchMissionCountdownSettings, MusicSettings, SoundsDatabase, GameConfig, AssetDatabase,
         missionMessageConfigurations, conversationDatabaseConfig, conversationTypingConfig, unitNamesConfig,
         VehicleSettings, CarTrafficConfigurations, CarAIConfiguration, CityCrowdConfiguration, NightButterflyConfig,
         SceneGridConfig, TutorialConfiguration, PoliceSystemConfig, PoliceCategoryConfig, PassengerDropBehaviourConfig,
         combatMessagesView, impactEffectsSettings, DayNightCycleConfig, worldLootSpawnConfigsSet, safeHouseConfig,
         unitInventorySetConfig, TornadoConfigsSet, EnvironmentEffectConfigSet, roosterConfigSet, navigationConfig,
         WeatherConfig, FreePlayEventsConfig)

std::vector<ConfigEntry> ConfigData::Entries() const {
    return {
        ConfigEntry(PrefabsSettings),
        ConfigEntry(InputSettings),
        ConfigEntry(UnitPoolConfig),
        ConfigEntry(DefaultDevelopmentSettingsPresets),
        ConfigEntry(customLodBundleConfig),
        ConfigEntry(GOAPSettings),
        ConfigEntry(PerformanceTestStorage),
        ConfigEntry(PropsStatistic),
        ConfigEntry(RenderQueueConfig),
        ConfigEntry(ShaderSettings),
        ConfigEntry(serviceData),
        ConfigEntry(buildSprites),
        ConfigEntry(AdjustEventsConfig),
        ConfigEntry(ProductEventFilterConfig),
        ConfigEntry(resourcesViewSettings),
        ConfigEntry(resourceIconSettings),
        ConfigEntry(ContentToLocalizationIdConfig),
        ConfigEntry(FailReasonToLocalizationIdConfig),
        ConfigEntry(HealthBarSettings),
        ConfigEntry(IndicatorsConfig),
        ConfigEntry(unitSpritesConfig),
        ConfigEntry(CrosshairConfig),
        ConfigEntry(MapConfig),
        ConfigEntry(RenderGameOnViewsConfig),
        ConfigEntry(ShopConfig),
        ConfigEntry(NotificationConfig),
        ConfigEntry(ProgressBarConfig),
        ConfigEntry(HealthObjectConfigurations),
        ConfigEntry(NicknameObjectConfigurations),
        ConfigEntry(LeaderboardConfigurations),
        ConfigEntry(NickNamesConfig),
        ConfigEntry(missionCompleteConfig),
        ConfigEntry(MissionChainSetDatabase),
        ConfigEntry(OutpostsDatabase),
        ConfigEntry(ChallengesConfigurations),
        ConfigEntry(EncountersConfigurations),
        ConfigEntry(SceneAttributeConfigs),
        ConfigEntry(PlayerSpawnPointConfig),
        ConfigEntry(FreePlayStatusConfig),
        ConfigEntry(Units),
        ConfigEntry(InventoryConfigData),
        ConfigEntry(CameraConfig),
        ConfigEntry(DamageHandlersConfig),
        ConfigEntry(DamageSendersConfig),
        ConfigEntry(UnitSettings),
        ConfigEntry(SearchTargetConfig),
        ConfigEntry(UnitlayersConfig),
        ConfigEntry(SkillDecoders),
        ConfigEntry(DecalConfig),
        ConfigEntry(CrimeConfig),
        ConfigEntry(ShelterConfigurations),
        ConfigEntry(WeaponsDatabase),
        ConfigEntry(UnitDropSettings),
        ConfigEntry(launchMissionCountdownSettings),
        ConfigEntry(MusicSettings),
        ConfigEntry(SoundsDatabase),
        ConfigEntry(GameConfig),
        ConfigEntry(AssetDatabase),
        ConfigEntry(missionMessageConfigurations),
        ConfigEntry(conversationDatabaseConfig),
        ConfigEntry(conversationTypingConfig),
        ConfigEntry(unitNamesConfig),
        ConfigEntry(VehicleSettings),
        ConfigEntry(CarTrafficConfigurations),
        ConfigEntry(CarAIConfiguration),
        ConfigEntry(CityCrowdConfiguration),
        ConfigEntry(NightButterflyConfig),
        ConfigEntry(SceneGridConfig),
        ConfigEntry(TutorialConfiguration),
        ConfigEntry(PoliceSystemConfig),
        ConfigEntry(PoliceCategoryConfig),
        ConfigEntry(PassengerDropBehaviourConfig),
        ConfigEntry(combatMessagesView),
        ConfigEntry(impactEffectsSettings),
        ConfigEntry(DayNightCycleConfig),
        ConfigEntry(worldLootSpawnConfigsSet),
        ConfigEntry(safeHouseConfig),
        ConfigEntry(unitInventorySetConfig),
        ConfigEntry(TornadoConfigsSet),
        ConfigEntry(EnvironmentEffectConfigSet),
        ConfigEntry(roosterConfigSet),
        ConfigEntry(navigationConfig),
        ConfigEntry(WeatherConfig),
        ConfigEntry(FreePlayEventsConfig),
    };
}

}  // namespace game
