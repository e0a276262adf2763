/*
 * Gathers pointers to the game's authored settings in one plain struct, which GlobalScopeInstaller
 * reads while it fills the container. The data leaves by two routes: Entries() makes a list for
 * ConfigProviderService, and the installer binds chosen fields one by one, under the types that
 * services ask for. The pointers are raw and nothing here deletes them, so the objects must be
 * kept alive elsewhere for as long as services use them. Each pointer starts as null, and the
 * fields that the installer binds have to be filled before its Configure runs.
 */
#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "game/common/configs/ConfigProviderService.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

// Declarations are enough here because ConfigData holds only pointers. Code that looks inside an
// object, or asks whether its type lists interfaces as GlobalScopeInstaller.cpp does, has to
// include that type's own header.
struct AdjustEventsConfig;
struct AllUnitsDatabase;
struct AssetDatabase;
struct BuildSpritesConfig;
struct CarAIConfiguration;
struct CarTrafficConfigurations;
struct ChallengesConfigurations;
struct CityCrowdConfiguration;
struct CombatMessagesViewSettings;
struct ContentToLocalizationIdConfig;
struct ConversationDatabaseConfig;
struct ConversationTypingConfig;
struct CrimeConfigSet;
struct CrosshairConfig;
struct CustomLodBundleConfig;
struct DayNightCycleConfig;
struct DecalConfig;
struct DevelopmentSettingsPresets;
struct EncountersConfigurations;
struct EnvironmentEffectConfigSet;
struct FailReasonToLocalizationIdConfig;
struct FreePlayEventsConfig;
struct FreePlayStatusConfig;
struct GameConfig;
struct GoalPlannerManagerSettings;
struct HealthBarSettings;
struct HealthObjectConfigurations;
struct ImpactEffectsSettings;
struct IndicatorsConfig;
struct InventoryConfigData;
struct LaunchMissionCountdownSettings;
struct LayersConfig;
struct LeaderboardViewConfiguration;
struct MainThemesSettings;
struct MapConfig;
struct MissionChainsDatabase;
struct MissionCompletePopupConfiguration;
struct MissionMessageConfigurations;
struct NavigationConfig;
struct NickNamesConfig;
struct NicknameConfiguration;
struct NightButterflyConfiguration;
struct NotificationConfig;
struct OutpostConfigurations;
struct PassengerDropBehaviourConfig;
struct PerformanceTestTemplateStorage;
struct PlayerInputSettings;
struct PlayerRepositioningConfig;
struct PoliceCategoryConfig;
struct PoliceSystemConfig;
struct ProductEventFilterConfig;
struct ProgressBarPopupConfiguration;
struct RenderGameOnViewsConfig;
struct RenderQueueConfig;
struct ResourceIconSettings;
struct ResourcesViewSettings;
struct RoosterConfigSet;
struct SafeHouseConfig;
struct SceneAttributeConfigs;
struct SceneGridConfig;
struct ScenePropsStatistic;
struct ServiceData;
struct ShaderSettings;
struct ShelterConfigurations;
struct ShopConfig;
struct SoundsDatabase;
struct TargetsSearchConfig;
struct ThirdPersonCameraConfig;
struct TornadoConfigsSet;
struct TutorialConfiguration;
struct UnitDamageHandlersConfig;
struct UnitDamageSendersConfig;
struct UnitDropConfig;
struct UnitInventorySetConfig;
struct UnitNamesConfig;
struct UnitPoolConfig;
struct UnitPrefabsSettings;
struct UnitSettings;
struct UnitSpritesConfig;
struct UnitsSkillsDictionary;
struct VehicleSettings;
struct WeaponsDatabase;
struct WeatherConfig;
struct WorldLootSpawnConfigsSet;

/// The root of everything authored: one object of each kind, which the game looks up by type.
struct ConfigData {
    // The installer calls this when it binds ConfigProviderService, the first service in its list,
    // so the fields must be set by then.
    std::vector<ConfigEntry> Entries() const;  // by their declared types; without the templates

    // The installer gives this field and the next two no binding of their own; Entries() is the
    // route for a lookup by type.
    UnitPrefabsSettings* PrefabsSettings = nullptr;
    PlayerInputSettings* InputSettings = nullptr;
    // The type is written with game:: because the field has the same name. Unqualified, the name
    // would mean the type first and the field afterwards, which C++ doesn't allow within one
    // class. customLodBundleConfig below differs in its first letter and needs no prefix.
    game::UnitPoolConfig* UnitPoolConfig = nullptr;
    // Must be set: the installer dereferences it to construct DevelopmentSettingsStorage, without
    // the null check that the bound fields get.
    DevelopmentSettingsPresets* DefaultDevelopmentSettingsPresets = nullptr;
    CustomLodBundleConfig* customLodBundleConfig = nullptr;
    // Bound under its type, GoalPlannerManagerSettings. The installer's table joins the two names,
    // so renaming the field means editing that table too.
    GoalPlannerManagerSettings* GOAPSettings = nullptr;
    PerformanceTestTemplateStorage* PerformanceTestStorage = nullptr;
    ScenePropsStatistic* PropsStatistic = nullptr;
    // Both templates are handed by reference to the AudioConfigProvider that the installer builds,
    // so neither may be null. They are const because they serve as patterns, not as objects to be
    // changed.
    const SceneObject* SoundsManagerPrefab = nullptr;  // a template that contains its SoundsManager
    const SceneObject* MusicManagerPrefab = nullptr;   // a template that contains its MusicManager
    game::RenderQueueConfig* RenderQueueConfig = nullptr;
    game::ShaderSettings* ShaderSettings = nullptr;
    ServiceData* serviceData = nullptr;
    BuildSpritesConfig* buildSprites = nullptr;
    game::AdjustEventsConfig* AdjustEventsConfig = nullptr;
    game::ProductEventFilterConfig* ProductEventFilterConfig = nullptr;
    ResourcesViewSettings* resourcesViewSettings = nullptr;
    ResourceIconSettings* resourceIconSettings = nullptr;
    game::ContentToLocalizationIdConfig* ContentToLocalizationIdConfig = nullptr;
    game::FailReasonToLocalizationIdConfig* FailReasonToLocalizationIdConfig = nullptr;
    game::HealthBarSettings* HealthBarSettings = nullptr;
    game::IndicatorsConfig* IndicatorsConfig = nullptr;
    UnitSpritesConfig* unitSpritesConfig = nullptr;
    game::CrosshairConfig* CrosshairConfig = nullptr;
    game::MapConfig* MapConfig = nullptr;
    game::RenderGameOnViewsConfig* RenderGameOnViewsConfig = nullptr;
    game::ShopConfig* ShopConfig = nullptr;
    game::NotificationConfig* NotificationConfig = nullptr;
    ProgressBarPopupConfiguration* ProgressBarConfig = nullptr;
    game::HealthObjectConfigurations* HealthObjectConfigurations = nullptr;
    // Easily confused with NickNamesConfig below, whose type differs by a capital N. This one is
    // bound by the installer under NicknameConfiguration; the other has no binding of its own.
    NicknameConfiguration* NicknameObjectConfigurations = nullptr;
    LeaderboardViewConfiguration* LeaderboardConfigurations = nullptr;
    game::NickNamesConfig* NickNamesConfig = nullptr;
    MissionCompletePopupConfiguration* missionCompleteConfig = nullptr;
    MissionChainsDatabase* MissionChainSetDatabase = nullptr;
    OutpostConfigurations* OutpostsDatabase = nullptr;
    game::ChallengesConfigurations* ChallengesConfigurations = nullptr;
    game::EncountersConfigurations* EncountersConfigurations = nullptr;
    game::SceneAttributeConfigs* SceneAttributeConfigs = nullptr;
    PlayerRepositioningConfig* PlayerSpawnPointConfig = nullptr;
    game::FreePlayStatusConfig* FreePlayStatusConfig = nullptr;
    AllUnitsDatabase* Units = nullptr;
    game::InventoryConfigData* InventoryConfigData = nullptr;
    ThirdPersonCameraConfig* CameraConfig = nullptr;
    UnitDamageHandlersConfig* DamageHandlersConfig = nullptr;
    UnitDamageSendersConfig* DamageSendersConfig = nullptr;
    // Used twice by the installer: bound as a whole, and then once more for its
    // movementStateMachineConfig, whose address is bound as an interface. Replacing the object
    // after that would leave the container with pointers to the old one.
    game::UnitSettings* UnitSettings = nullptr;
    TargetsSearchConfig* SearchTargetConfig = nullptr;
    LayersConfig* UnitlayersConfig = nullptr;
    UnitsSkillsDictionary* SkillDecoders = nullptr;
    game::DecalConfig* DecalConfig = nullptr;
    CrimeConfigSet* CrimeConfig = nullptr;
    game::ShelterConfigurations* ShelterConfigurations = nullptr;
    game::WeaponsDatabase* WeaponsDatabase = nullptr;
    UnitDropConfig* UnitDropSettings = nullptr;
    LaunchMissionCountdownSettings* launchMissionCountdownSettings = nullptr;
    MainThemesSettings* MusicSettings = nullptr;
    game::SoundsDatabase* SoundsDatabase = nullptr;
    game::GameConfig* GameConfig = nullptr;
    game::AssetDatabase* AssetDatabase = nullptr;
    MissionMessageConfigurations* missionMessageConfigurations = nullptr;
    ConversationDatabaseConfig* conversationDatabaseConfig = nullptr;
    ConversationTypingConfig* conversationTypingConfig = nullptr;
    UnitNamesConfig* unitNamesConfig = nullptr;
    game::VehicleSettings* VehicleSettings = nullptr;
    game::CarTrafficConfigurations* CarTrafficConfigurations = nullptr;
    game::CarAIConfiguration* CarAIConfiguration = nullptr;
    game::CityCrowdConfiguration* CityCrowdConfiguration = nullptr;
    NightButterflyConfiguration* NightButterflyConfig = nullptr;
    game::SceneGridConfig* SceneGridConfig = nullptr;
    game::TutorialConfiguration* TutorialConfiguration = nullptr;
    game::PoliceSystemConfig* PoliceSystemConfig = nullptr;
    game::PoliceCategoryConfig* PoliceCategoryConfig = nullptr;
    game::PassengerDropBehaviourConfig* PassengerDropBehaviourConfig = nullptr;
    CombatMessagesViewSettings* combatMessagesView = nullptr;
    ImpactEffectsSettings* impactEffectsSettings = nullptr;
    game::DayNightCycleConfig* DayNightCycleConfig = nullptr;
    WorldLootSpawnConfigsSet* worldLootSpawnConfigsSet = nullptr;
    SafeHouseConfig* safeHouseConfig = nullptr;
    UnitInventorySetConfig* unitInventorySetConfig = nullptr;
    game::TornadoConfigsSet* TornadoConfigsSet = nullptr;
    game::EnvironmentEffectConfigSet* EnvironmentEffectConfigSet = nullptr;
    RoosterConfigSet* roosterConfigSet = nullptr;
    NavigationConfig* navigationConfig = nullptr;
    game::WeatherConfig* WeatherConfig = nullptr;
    game::FreePlayEventsConfig* FreePlayEventsConfig = nullptr;

    DESCRIBED(ConfigData)
};

}  // namespace game
