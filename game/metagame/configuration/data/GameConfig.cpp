/*
 * Looks up records of the metagame configuration by key and returns references or pointers into
 * the sets, so no record is copied. The getters pass a set and a condition to FindSingle or
 * TryFindSingle, mostly by way of the helpers below. Characters and both kinds of skills also skip
 * hidden entries. The set pointers are dereferenced without a check, so they have to be assigned
 * before the first lookup.
 */
#include "game/metagame/configuration/data/GameConfig.h"

#include <string_view>

#include "game/common/AssertUtils.h"
#include "game/metagame/clothes/UnitInventoryViewConfig.h"
#include "game/metagame/configuration/ConfigurationLookup.h"
#include "game/metagame/configuration/data/AnalyticsConfig.h"
#include "game/metagame/configuration/data/LanguageSettingsConfig.h"
#include "game/metagame/configuration/data/QualitySettingsConfig.h"
#include "game/metagame/districts/CashIconConfig.h"
#include "game/metagame/districts/DistrictConfig.h"
#include "game/metagame/districts/ProgressionCounterConfig.h"
#include "game/metagame/heroes/CharacterConfig.h"
#include "game/metagame/heroes/CharacterSkinUnlockerConfig.h"
#include "game/metagame/heroes/CharacterUnlockSequenceConfig.h"
#include "game/metagame/heroes/PersistentHealthConfig.h"
#include "game/metagame/progress/CampaignConfig.h"
#include "game/metagame/progress/FeatureUnlockConfig.h"
#include "game/metagame/shop/ContentPackConfig.h"
#include "game/metagame/shop/OfferConfig.h"
#include "game/metagame/shop/ShopProductConfig.h"
#include "game/metagame/skills/SkillConfig.h"

namespace game {

DESCRIBE(GameConfig, Version, StartGameContentPackId, GameSettings, GameFeatures, Ad, RateUs, ShopAdsConfig,
         EncounterMissionConfig, SquadConfig, QualitySettings, Analytics, Campaign, DailyRewardConfig, CharacterSet,
         GadgetSet, ContentPackSet, ChestSet, OfferSet, ShopProductSet, CharacterSkillSet, GadgetSkillSet,
         CharacterUnlockSequenceSet, SideMissionMetaConfig, PersistentHealthConfig, CharacterSkinSet,
         CharacterSkinUnlockerSet, CashIconSet, FeatureUnlockSet, ProgressionCounterSet, DistrictSet,
         DistrictProgressionSet, LanguageSettings, UnitInventoryViewSet, DefaultUnitInventorySet,
         WeaponAgainstVehicleConfig)

namespace {

// {0} takes the name of the record type and {1} the id that was asked for.
constexpr const char* WithId = "Can't find {0} with id {1}";

// Works only for sets whose entries have a public Id field; those with another key or with an Id()
// method call FindSingle themselves.
template <class Set, class Id> auto& FindById(const Set& set, Id id, const char* record, const char* message = WithId) {
    return FindSingle(
        set, [&](const auto& entry) { return entry.Id == id; }, message, record, id.Text());
}
// The hidden flag is part of the condition, so a hidden entry is passed over as if it weren't in
// the set.
template <class Set, class Id> auto* TryFindVisible(const Set& set, Id id) {
    return TryFindSingle(set, [&](const auto& entry) { return !entry.IsHidden && entry.Id == id; });
}
// Turns a failed search into an exception. As a hidden entry also arrives here as nullptr, its
// message is the same as for a missing one.
template <class Found, class Id> Found& Present(Found* found, Id id, const char* record) {
    if (found == nullptr) throw ConfigurationException(Format(WithId, record, id.Text()));
    return *found;
}

}  // namespace

const CharacterConfig& GameConfig::GetCharacterConfig(CharacterId characterId) const {
    // The id is checked before the search, so an empty one is reported by argument name and not as
    // a missing record.
    AssertUtils::NotEmpty(characterId, "characterId");
    return Present(TryFindVisible(*CharacterSet, characterId), characterId, "CharacterConfig");
}

const GadgetConfig& GameConfig::GetGadgetConfig(GadgetId gadgetId) const {
    AssertUtils::NotEmpty(gadgetId, "gadgetId");
    return FindById(*GadgetSet, gadgetId, "GadgetConfig");
}

const ContentPackConfig& GameConfig::GetContentPackConfig(ContentPackId contentPackId) const {
    AssertUtils::NotEmpty(contentPackId, "contentPackId");
    return FindById(*ContentPackSet, contentPackId, "ContentPackConfig");
}

const FeatureUnlockConfig& GameConfig::GetFeatureUnlockConfig(FeatureName featureName) const {
    // The key is an enum value, so there is no check for an empty id, and the message uses the
    // value's name.
    return FindSingle(
        *FeatureUnlockSet, [&](const auto& entry) { return entry.FeatureName() == featureName; },
        "Can't find {0} for feature name {1}", "FeatureUnlockConfig", NameOf(featureName));
}

const ChestConfig& GameConfig::GetChestConfig(ChestId chestId) const {
    AssertUtils::NotEmpty(chestId, "chestId");
    return FindById(*ChestSet, chestId, "ChestConfig");
}

// Returns nullptr for a skill that is missing or hidden, but an empty id still goes through the
// assertion.
const CharacterSkillConfig* GameConfig::TryGetCharacterSkillConfig(SkillId skillId) const {
    AssertUtils::NotEmpty(skillId, "skillId");
    return TryFindVisible(*CharacterSkillSet, skillId);
}
const CharacterSkillConfig& GameConfig::GetCharacterSkillConfig(SkillId skillId) const {
    // Goes through the Try function, so both share the check for an empty id and the rule about
    // hidden skills.
    return Present(TryGetCharacterSkillConfig(skillId), skillId, "CharacterSkillConfig");
}

const GadgetSkillConfig* GameConfig::TryGetGadgetSkillConfig(SkillId skillId) const {
    AssertUtils::NotEmpty(skillId, "skillId");
    // Searches only the gadget skills: the id of a character skill isn't found here, even though
    // both use SkillId.
    return TryFindVisible(*GadgetSkillSet, skillId);
}
const GadgetSkillConfig& GameConfig::GetGadgetSkillConfig(SkillId skillId) const {
    return Present(TryGetGadgetSkillConfig(skillId), skillId, "GadgetSkillConfig");
}

const OfferConfig& GameConfig::GetOfferConfig(OfferId offerId) const {
    AssertUtils::NotEmpty(offerId, "offerId");
    return FindById(*OfferSet, offerId, "OfferConfig");
}

const ShopProductConfig& GameConfig::GetShopProductConfig(OfferId offerId) const {
    // NotEmpty also returns the id's text, which the error message below uses.
    std::string_view text = AssertUtils::NotEmpty(offerId, "offerId");
    return FindSingle(
        *ShopProductSet, [&](const auto& entry) { return entry.OfferId == offerId; },
        "Can't find {0} with offer id {1}", "ShopProductConfig", text);
}

const CharacterSkinConfig& GameConfig::GetCharacterSkinConfig(CharacterSkinId characterSkinId) const {
    // Passes its own message, since the default one speaks only of an id. Unlike most lookups by
    // id here, this one has no check for an empty id before the search.
    return FindById(*CharacterSkinSet, characterSkinId, "CharacterSkinConfig", "Can't find {0} for character skin {1}");
}

const ICharacterSkinUnlockerConfig& GameConfig::GetCharacterSkinUnlockerConfig(CharacterSkinId characterSkinId) const {
    // Items holds pointers, so the search yields a pointer to the unlocker and the star turns it
    // into the interface reference.
    return *FindSingle(
        CharacterSkinUnlockerSet->Items, [&](const auto& entry) { return entry->CharacterSkinId() == characterSkinId; },
        "Can't find {0} for character skin {1}", "CharacterSkinUnlockerConfig", characterSkinId.Text());
}

const DistrictConfig& GameConfig::GetDistrictConfig(DistrictId districtId) const {
    // DistrictConfig offers its key through a method, which is why FindById can't be used.
    return FindSingle(
        *DistrictSet, [&](const auto& entry) { return entry.Id() == districtId; }, WithId, "DistrictConfig",
        districtId.Text());
}

const DistrictProgressionConfig& GameConfig::GetDistrictProgressionConfig(DistrictId districtId) const {
    // A progression record is found by the district it belongs to, so a district may exist while
    // its progression is missing; only this lookup fails then.
    return FindSingle(
        *DistrictProgressionSet, [&](const auto& entry) { return entry.DistrictId == districtId; },
        "Can't find {0} for district {1}", "DistrictProgressionConfig", districtId.Text());
}

}  // namespace game
