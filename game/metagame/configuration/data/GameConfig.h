/*
 * Gathers the metagame's records in one root and offers typed lookups over its sets. Small groups
 * of settings are stored by value and are usable with their defaults at once, while larger records
 * and sets are held by pointer and start as nullptr. The lookups need their set to be assigned
 * first. What they return refers into the set, so it lasts only as long as the record does.
 */
#pragma once
#include <string>

#include "game/common/Ids.h"
#include "game/metagame/configuration/data/AdConfig.h"
#include "game/metagame/configuration/data/GameFeaturesConfig.h"
#include "game/metagame/configuration/data/GameSettingsConfig.h"
#include "game/metagame/core/FeatureName.h"

namespace game {

// Forward declarations are enough for the pointers and references below. Code that reads the
// content of such a record must include the header that defines it.
struct AnalyticsConfig;
struct CampaignConfig;
struct CashIconSetConfig;
struct CharacterConfig;
struct CharacterSetConfig;
struct CharacterSkillConfig;
struct CharacterSkillSetConfig;
struct CharacterSkinConfig;
struct CharacterSkinSetConfig;
struct CharacterSkinUnlockerSetConfig;
struct CharacterUnlockSequenceSetConfig;
struct ChestConfig;
struct ChestSetConfig;
struct ContentPackConfig;
struct ContentPackSetConfig;
struct DailyRewardConfig;
struct DefaultUnitInventorySetConfig;
struct DistrictProgressionConfig;
struct DistrictProgressionSetConfig;
struct DistrictSetConfig;
struct FeatureUnlockSetConfig;
struct GadgetConfig;
struct GadgetSetConfig;
struct GadgetSkillConfig;
struct GadgetSkillSetConfig;
struct LanguageSettingsConfig;
struct OfferConfig;
struct OfferSetConfig;
struct PersistentHealthConfig;
struct ProgressionCounterSetConfig;
struct QualitySettingsConfig;
struct ShopProductConfig;
struct ShopProductSetConfig;
struct SideMissionMetaConfig;
struct UnitInventoryViewSetConfig;
class DistrictConfig;
class FeatureUnlockConfig;
class ICharacterSkinUnlockerConfig;

/// The root of everything authored for the metagame. Use the configuration services instead: they look it up on each
/// call, since remote values replace it once.
struct GameConfig {
    // Keys are unique. Throws a ConfigurationException if there is no match; the Try functions return nullptr.
    const CharacterConfig& GetCharacterConfig(CharacterId characterId) const;  // a hidden one counts as missing
    // Gadgets have no hidden state in this lookup: a match on the id is enough.
    const GadgetConfig& GetGadgetConfig(GadgetId gadgetId) const;
    const ContentPackConfig& GetContentPackConfig(ContentPackId contentPackId) const;
    // The key is the feature itself, as the records have no separate id for this search.
    const FeatureUnlockConfig& GetFeatureUnlockConfig(FeatureName featureName) const;
    const ChestConfig& GetChestConfig(ChestId chestId) const;
    // Use this where a missing or hidden skill is a normal case; the version below throws for
    // both.
    const CharacterSkillConfig* TryGetCharacterSkillConfig(SkillId skillId) const;
    const CharacterSkillConfig& GetCharacterSkillConfig(SkillId skillId) const;
    // Character and gadget skills share the id type but are kept in separate sets, so the caller
    // has to know which kind it has.
    const GadgetSkillConfig* TryGetGadgetSkillConfig(SkillId skillId) const;
    const GadgetSkillConfig& GetGadgetSkillConfig(SkillId skillId) const;
    const OfferConfig& GetOfferConfig(OfferId offerId) const;
    // Takes the id of the offer, so the same OfferId leads to both the offer and its product.
    const ShopProductConfig& GetShopProductConfig(OfferId offerId) const;
    const CharacterSkinConfig& GetCharacterSkinConfig(CharacterSkinId characterSkinId) const;
    // Returns the interface, because the set may hold different kinds of unlockers.
    const ICharacterSkinUnlockerConfig& GetCharacterSkinUnlockerConfig(CharacterSkinId characterSkinId) const;
    const DistrictConfig& GetDistrictConfig(DistrictId districtId) const;
    // Separate from GetDistrictConfig although both take a DistrictId: the two records are in
    // different sets.
    const DistrictProgressionConfig& GetDistrictProgressionConfig(DistrictId districtId) const;

    std::string Version;
    ContentPackId StartGameContentPackId;  // what a new game starts with
    GameSettingsConfig GameSettings;
    GameFeaturesConfig GameFeatures;
    AdConfig Ad;
    RateUsConfig RateUs;
    // The type is written with its namespace here and in similar members below because the member
    // has the same name and would hide it.
    game::ShopAdsConfig ShopAdsConfig;
    game::EncounterMissionConfig EncounterMissionConfig;
    game::SquadConfig SquadConfig;
    // The struct doesn't delete what these pointers refer to, so someone else must own the
    // records. A copy of GameConfig shares them with the original, and a change made through one
    // is visible through the other.
    QualitySettingsConfig* QualitySettings = nullptr;
    AnalyticsConfig* Analytics = nullptr;
    CampaignConfig* Campaign = nullptr;
    game::DailyRewardConfig* DailyRewardConfig = nullptr;
    CharacterSetConfig* CharacterSet = nullptr;
    GadgetSetConfig* GadgetSet = nullptr;
    ContentPackSetConfig* ContentPackSet = nullptr;
    ChestSetConfig* ChestSet = nullptr;
    OfferSetConfig* OfferSet = nullptr;
    ShopProductSetConfig* ShopProductSet = nullptr;
    CharacterSkillSetConfig* CharacterSkillSet = nullptr;
    GadgetSkillSetConfig* GadgetSkillSet = nullptr;
    CharacterUnlockSequenceSetConfig* CharacterUnlockSequenceSet = nullptr;
    game::SideMissionMetaConfig* SideMissionMetaConfig = nullptr;
    game::PersistentHealthConfig* PersistentHealthConfig = nullptr;
    CharacterSkinSetConfig* CharacterSkinSet = nullptr;
    CharacterSkinUnlockerSetConfig* CharacterSkinUnlockerSet = nullptr;
    CashIconSetConfig* CashIconSet = nullptr;
    FeatureUnlockSetConfig* FeatureUnlockSet = nullptr;
    // No lookup is offered for this set here, so its users have to search it themselves.
    ProgressionCounterSetConfig* ProgressionCounterSet = nullptr;
    DistrictSetConfig* DistrictSet = nullptr;
    DistrictProgressionSetConfig* DistrictProgressionSet = nullptr;
    LanguageSettingsConfig* LanguageSettings = nullptr;
    UnitInventoryViewSetConfig* UnitInventoryViewSet = nullptr;
    DefaultUnitInventorySetConfig* DefaultUnitInventorySet = nullptr;
    // Held by value, so it can be read even when none of the sets has been assigned.
    game::WeaponAgainstVehicleConfig WeaponAgainstVehicleConfig;

    DESCRIBED(GameConfig)
};

}  // namespace game
