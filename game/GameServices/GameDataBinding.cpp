#include "game/GameServices/GameDataBinding.h"

#include "game/DefaultUtils/LifetimeScopeBuilder.h"
#include "game/GameServices/DeviceSettingsProvider.h"
#include "game/GameServices/GameConfigModifier.h"
#include "game/GameServices/GameConfigProvider.h"
#include "game/GameServices/GameMigrateService.h"
#include "game/GameServices/GameStateStorage.h"
#include "game/Infrastructure/Serialization/GameStateSerializer.h"
#include "game/Infrastructure/Serialization/JsonSerializer.h"
#include "game/Velmora/Common/Metagame/Configuration/AdConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/AppLovinAdConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/CampaignConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/CashIconConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/CharacterConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/CharacterSkillConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/CharacterSkinConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/CharacterUnlockConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/ChestConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/ContentPackConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/DailyRewardConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/EncounterMissionConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/FeatureUnlockConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/GadgetConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/GadgetSkillConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/GameConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/GameFeaturesConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/GameSettingsConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/GoodPerformanceDetectedEventConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/HeroSquadConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/LanguageSettingsConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/OfferConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/PersistentHealthConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/Progressions/DistrictConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/Progressions/DistrictProgressionConfigProvider.h"
#include "game/Velmora/Common/Metagame/Configuration/Progressions/DistrictProgressionConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/QualitySettingsConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/RateUsConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/ShopAdsConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/ShopConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/ShopProductConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/SideMissionMetaConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/UnitInventory/DefaultUnitInventoryConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/UnitInventory/UnitInventoryViewConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/WeaponAgainstVehicleConfiguration.h"

namespace game {

void BindGameData(LifetimeScopeBuilder& builder) {
    builder.BindInterfacesTo<DeviceSettingsProvider>();
    builder.BindInterfacesTo<JsonSerializer>();
    builder.BindInterfacesTo<GameStateSerializer>();
    builder.BindInterfacesTo<GameStateStorage>();
    builder.BindInterfacesTo<GameConfigModifier>();
    builder.BindInterfacesTo<GameConfigProvider>();
    builder.BindInterfacesTo<GameConfiguration>();
    builder.BindInterfacesTo<ContentPackConfiguration>();
    builder.BindInterfacesTo<ChestConfiguration>();
    builder.BindInterfacesTo<CharacterConfiguration>();
    builder.BindInterfacesTo<CharacterSkillConfiguration>();
    builder.BindInterfacesTo<GadgetConfiguration>();
    builder.BindInterfacesTo<GadgetSkillConfiguration>();
    builder.BindInterfacesTo<CharacterSkinConfiguration>();
    builder.BindInterfacesTo<OfferConfiguration>();
    builder.BindInterfacesTo<ShopProductConfiguration>();
    builder.BindInterfacesTo<ShopConfiguration>();
    builder.BindInterfacesTo<ShopAdsConfiguration>();
    builder.BindInterfacesTo<GameSettingsConfiguration>();
    builder.BindInterfacesTo<GameFeaturesConfiguration>();
    builder.BindInterfacesTo<CampaignConfiguration>();
    builder.BindInterfacesTo<SideMissionMetaConfiguration>();
    builder.BindInterfacesTo<PersistentHealthConfiguration>();
    builder.BindInterfacesTo<RateUsConfiguration>();
    builder.BindInterfacesTo<CharacterUnlockConfiguration>();
    builder.BindInterfacesTo<DailyRewardConfiguration>();
    builder.BindInterfacesTo<AdConfiguration>();
    builder.BindInterfacesTo<AppLovinAdConfiguration>();
    builder.BindInterfacesTo<QualitySettingsConfiguration>();
    builder.BindInterfacesTo<HeroSquadConfiguration>();
    builder.BindInterfacesTo<GoodPerformanceDetectedEventConfiguration>();
    builder.BindInterfacesTo<EncounterMissionConfiguration>();
    builder.BindInterfacesTo<FeatureUnlockConfiguration>();
    builder.BindInterfacesTo<DistrictConfiguration>();
    builder.BindInterfacesTo<DistrictProgressionConfiguration>();
    builder.BindInterfacesTo<DistrictProgressionConfigProvider>();
    builder.BindInterfacesTo<LanguageSettingsConfiguration>();
    builder.BindInterfacesTo<WeaponAgainstVehicleConfiguration>();
    builder.BindInterfacesTo<CashIconConfiguration>();
    builder.BindInterfacesTo<UnitInventoryViewConfiguration>();
    builder.BindInterfacesTo<DefaultUnitInventoryConfiguration>();
    builder.BindInterfacesTo<GameMigrateService>();
}

}  // namespace game
