#include "game/metagame/configuration/GameConfigCheck.h"

#include <algorithm>
#include <string>

#include "game/common/configs/ConfigurationException.h"
#include "game/metagame/clothes/UnitInventoryViewConfig.h"
#include "game/metagame/configuration/data/DynamicObjectsConfig.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/configuration/data/LanguageSettingsConfig.h"
#include "game/metagame/configuration/data/QualitySettingsConfig.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/districts/CashIconConfig.h"
#include "game/metagame/districts/DistrictConfig.h"
#include "game/metagame/districts/ProgressionCounterConfig.h"
#include "game/metagame/heroes/CharacterConfig.h"
#include "game/metagame/heroes/CharacterSkinUnlockerConfig.h"
#include "game/metagame/progress/CampaignConfig.h"
#include "game/metagame/shop/ContentPackConfig.h"
#include "game/metagame/shop/OfferConfig.h"
#include "game/metagame/shop/ShopProductConfig.h"
#include "game/metagame/skills/SkillConfig.h"

namespace game {

namespace {

void Check(bool holds, const std::string& otherwise) {
    if (!holds) throw ConfigurationException("GameConfig: " + otherwise);
}

/// Checks every member of a record that points to an asset.
template <class T> void CheckAssets(const T& record) {
    for (const Member& member : TypeOf<T>().Members()) {
        const Type& type = member.GetType();
        if (type.Kind != TypeKind::Pointer) continue;
        auto* holder = const_cast<char*>(reinterpret_cast<const char*>(&record)) + member.Offset;
        Check(type.Holder->Get(holder) != nullptr,
              std::string(TypeOf<T>().Name()) + " has no " + std::string(member.Name));
    }
}

template <class Table> void CheckWeights(const Table& table, const std::string& what) {
    int total = 0;
    for (const auto& entry : table) {
        Check(entry.Weight >= 0, what + " has a weight below 0");
        total += entry.Weight;
    }
    Check(total > 0, what + " has nothing to draw");
}

void CheckContent(const GameConfig& config, const IContent* content, const std::string& where) {
    Check(content != nullptr, where + " has an entry without content");
    content->Clone();  // checks its ids
    if (auto* character = dynamic_cast<const CharacterContent*>(content)) {
        config.GetCharacterConfig(character->CharacterId);
    } else if (auto* skin = dynamic_cast<const CharacterSkinContent*>(content)) {
        config.GetCharacterSkinConfig(skin->CharacterSkinId);
    } else if (auto* gadget = dynamic_cast<const GadgetContent*>(content)) {
        config.GetGadgetConfig(gadget->GadgetId);
    } else if (auto* skill = dynamic_cast<const SkillContent*>(content)) {
        if (config.TryGetCharacterSkillConfig(skill->SkillId) == nullptr) config.GetGadgetSkillConfig(skill->SkillId);
    }
}

void CheckContentPacks(const GameConfig& config) {
    for (const ContentPackConfig& pack : *config.ContentPackSet) {
        std::string name = "content pack " + pack.Id.Text();
        config.GetContentPackConfig(pack.Id);
        for (const ContentPackDropConfig& table : pack.DropSet) {
            for (const ContentDropData& drop : table.ContentDrop) CheckContent(config, drop.Content.get(), name);
        }
        if (pack.DropAll) continue;
        CheckWeights(pack.DropCountSet, name);
        CheckWeights(pack.DropRaritySet, name);
        int most = 0;
        for (const ContentPackDropCountConfig& entry : pack.DropCountSet) most = std::max(most, entry.Count);
        for (const ContentPackDropRarityConfig& entry : pack.DropRaritySet) {
            if (entry.Weight == 0) continue;
            const auto& drops = pack.GetContentPackDropConfig(entry.Rarity).ContentDrop;
            CheckWeights(drops, name);
            // All draws may fall on this rarity, and none of them repeats.
            Check(static_cast<int>(drops.size()) >= most, name + " may draw more than it has");
        }
    }
    config.GetContentPackConfig(config.StartGameContentPackId);
    for (const ChestConfig& chest : *config.ChestSet) {
        config.GetChestConfig(chest.Id);
        config.GetContentPackConfig(chest.ContentPackId);
    }
}

/// The price of leaving a level; the highest one needs none.
template <class Levels> void CheckPrices(const Levels& levels, const std::string& what) {
    int highest = 0;
    for (const auto& level : levels) highest = std::max(highest, level.Level);
    for (const auto& level : levels) {
        Check(level.LevelUpPrice != nullptr || level.Level == highest, what + " has a level without a price");
    }
}

void CheckLevels(const SkillConfigBase& skill) {
    Check(!skill.Levels.empty(), "skill " + skill.Id.Text() + " has no levels");
    for (const SkillLevelConfig& level : skill.Levels) skill.GetLevelConfig(level.Level);
    CheckPrices(skill.Levels, "skill " + skill.Id.Text());
}

void CheckCharacters(const GameConfig& config) {
    Check(config.CharacterSet->Count() > 0, "there are no characters");
    for (const CharacterConfig& character : *config.CharacterSet) {
        if (character.IsHidden) continue;
        config.GetCharacterConfig(character.Id);
        std::string name = "character " + character.Id.Text();
        Check(!character.Levels.empty(), name + " has no levels");
        for (const CharacterLevelConfig& level : character.Levels) character.GetLevelConfig(level.Level);
        CheckPrices(character.Levels, name);
        Check(character.BaseDamage > 0, name + " does no damage");
        Check(config.GetCharacterSkinConfig(character.DefaultSkin).CharacterId == character.Id,
              name + " wears the skin of another one");
        for (SkillId skill : character.DefaultSkills) config.GetCharacterSkillConfig(skill);
    }
    for (const CharacterSkinConfig& skin : *config.CharacterSkinSet) {
        config.GetCharacterSkinConfig(skin.Id);
        Check(skin.Price != nullptr, "skin " + skin.Id.Text() + " has no price");
    }
    for (const auto& unlocker : config.CharacterSkinUnlockerSet->Items) {
        Check(unlocker != nullptr, "a skin unlocker is missing");
        config.GetCharacterSkinUnlockerConfig(unlocker->CharacterSkinId());
        config.GetCharacterSkinConfig(unlocker->CharacterSkinId());
    }
    for (const CharacterSkillConfig& skill : *config.CharacterSkillSet) {
        if (skill.IsHidden) continue;
        config.GetCharacterSkillConfig(skill.Id);
        config.GetCharacterConfig(skill.CharacterId);
        CheckLevels(skill);
        for (SkillId next : skill.UnlockSkills) config.GetCharacterSkillConfig(next);
    }
    for (const GadgetSkillConfig& skill : *config.GadgetSkillSet) {
        if (skill.IsHidden) continue;
        config.GetGadgetSkillConfig(skill.Id);
        config.GetGadgetConfig(skill.GadgetId);
        CheckLevels(skill);
        for (SkillId next : skill.UnlockSkills) config.GetGadgetSkillConfig(next);
    }
    for (const GadgetConfig& gadget : *config.GadgetSet) {
        config.GetGadgetConfig(gadget.Id);
        config.GetCharacterConfig(gadget.CharacterId);
        for (SkillId skill : gadget.DefaultSkills) config.GetGadgetSkillConfig(skill);
    }
}

void CheckShop(const GameConfig& config) {
    for (const OfferConfig& offer : *config.OfferSet) {
        config.GetOfferConfig(offer.Id);
        config.GetContentPackConfig(offer.ContentPackId);
        Check(offer.Price != nullptr, "offer " + offer.Id.Text() + " has no price");
    }
    for (const ShopProductConfig& product : *config.ShopProductSet) config.GetOfferConfig(product.OfferId);
    if (config.ShopAdsConfig.Offer != OfferId{}) config.GetOfferConfig(config.ShopAdsConfig.Offer);
    Check(config.CashIconSet->Count() > 0, "there are no cash icons");
}

void CheckRewards(const GameConfig& config) {
    CheckAssets(*config.Campaign);
    CheckAssets(*config.SideMissionMetaConfig);
    for (const auto* cases : {config.Campaign->CaseRewardSet, config.Campaign->BossCaseRewardSet,
                              config.SideMissionMetaConfig->CaseRewardSet}) {
        Check(cases->Count() > 0, "there are no cases");
        for (const CampaignCaseRewardConfig& reward : *cases) {
            for (const ContentItem& item : reward.Rewards) CheckContent(config, item.Content.get(), "a case");
        }
    }
    CheckContent(config, config.DailyRewardConfig->DailyReward.Content.get(), "the daily reward");
}

void CheckDistricts(const GameConfig& config) {
    for (const DistrictConfig& district : *config.DistrictSet) config.GetDistrictConfig(district.Id());
    for (const DistrictProgressionConfig& progression : *config.DistrictProgressionSet) {
        config.GetDistrictProgressionConfig(progression.DistrictId);
        config.GetDistrictConfig(progression.DistrictId);
        std::string name = "the progression of " + progression.DistrictId.Text();
        Check(!progression.Levels.empty(), name + " has no levels");
        const ProgressionLevelConfig* last = nullptr;
        for (const ProgressionLevelConfig& level : progression.Levels) {
            Check(last == nullptr ||
                      (level.Level() == last->Level() + 1 && level.ExperienceRequired() > last->ExperienceRequired()),
                  name + " doesn't ascend");
            CheckContent(config, level.MainRewardContent().Content.get(), name);
            last = &level;
        }
        for (const auto& reward : progression.CounterExperienceRewards) {
            config.ProgressionCounterSet->GetProgressionCounterConfig(reward.ProgressionCounterId);
        }
    }
}

void CheckQuality(const QualitySettingsConfig& config) {
    for (const EnumValue& level : TypeOf<QualityLevel>().Values()) {
        const auto& settings = config.GetPerformanceSettingsConfig(static_cast<QualityLevel>(level.Value));
        CheckAssets(settings);
        Check(settings.FixedTimestep > 0 && settings.ResolutionScale > 0 && settings.ActivateCellDistance > 0 &&
                  static_cast<int>(settings.UIFramerate) > 0 && static_cast<int>(settings.BattleFramerate) > 0,
              "quality level " + std::string(level.Name) + " can't run");
    }
    Check(config.QualityLevelTransition.size() + 1 == TypeOf<QualityLevel>().Values().size(),
          "each quality level but the last has a transition");
    config.ConvertToQuality(config.MaxQualityIndex());
}

}  // namespace

void CheckGameConfig(const GameConfig& config) {
    CheckAssets(config);
    CheckContentPacks(config);
    CheckCharacters(config);
    CheckShop(config);
    CheckRewards(config);
    CheckDistricts(config);
    CheckQuality(*config.QualitySettings);
    Check(!config.LanguageSettings->Languages.empty(), "there are no languages");
    for (const EnumValue& type : TypeOf<CustomizationItemType>().Values()) {
        auto place = static_cast<CustomizationItemType>(type.Value);
        Check(place == CustomizationItemType::None || config.DefaultUnitInventorySet->DefaultItems.Contains(place),
              "nothing is worn at " + std::string(type.Name));
    }
    const GameFeaturesConfig& features = config.GameFeatures;
    Check(features.CityCashLimit > 0, "CityCashLimit burns all cash");
    Check(features.NpcHealthMultiplier > 0, "NpcHealthMultiplier leaves no health");
    Check(features.AttackersLimit > 0, "AttackersLimit leaves no attackers");
    const GameSettingsConfig& settings = config.GameSettings;
    const float shortest = std::min({settings.PerformanceTrackingRestartPeriod, settings.PerformanceTrackingPeriod,
                                     settings.InGameEventTrackSendPeriod,
                                     config.EncounterMissionConfig.DelayBeforeSpawnNewEncounterAfterComplete});
    Check(shortest >= 0, "a wait is below 0 s");
    Check(config.SquadConfig.MembersAmountLimit > 0, "the squad has no members");
    Check(config.WeaponAgainstVehicleConfig.DamageMultiplier > 0, "vehicles take no damage");
}

}  // namespace game
