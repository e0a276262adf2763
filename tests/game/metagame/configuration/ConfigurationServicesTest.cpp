#include <gtest/gtest.h>

#include "tests/game/fakes/AuthoredGameConfig.h"

#include "engine/base/JsonReader.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/metagame/configuration/AdConfiguration.h"
#include "game/metagame/configuration/QualitySettingsConfiguration.h"
#include "game/metagame/configuration/WeaponAgainstVehicleConfiguration.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/configuration/data/QualitySettingsConfig.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/districts/DistrictConfig.h"
#include "game/metagame/districts/DistrictProgressionConfigProvider.h"
#include "game/metagame/districts/DistrictProgressionConfiguration.h"
#include "game/metagame/heroes/CharacterConfiguration.h"
#include "game/metagame/heroes/CharacterUnlockConfiguration.h"
#include "game/metagame/money/CashIconConfiguration.h"
#include "game/metagame/progress/CampaignConfiguration.h"
#include "game/metagame/progress/FeatureUnlockConfiguration.h"
#include "game/metagame/shop/ContentPack.h"
#include "game/metagame/shop/ContentPackConfiguration.h"
#include "game/metagame/skills/CharacterSkillConfiguration.h"

namespace game {
namespace {

template <class Call> std::string Failure(Call call) {
    try {
        call();
        return "";
    } catch (const Error& error) {
        return error.what();
    }
}

TEST(CharacterConfiguration, TreatsHiddenOnesAsAbsent) {
    AuthoredGameConfig config(R"({
        "CharacterSet": [{"Id": "a", "Levels": [{"Level": 1}, {"Level": 2}, {"Level": 5}]}, {"Id": "b", "IsHidden": true},
                         {"Id": "c"}, {"Id": "c"}],
        "CharacterSkinSet": [{"Id": "1", "CharacterId": "b"}, {"Id": "2", "CharacterId": "a"},
                             {"Id": "3", "CharacterId": "b"}],
        "CharacterSkillSet": [{"Id": "s", "CharacterId": "a", "IsUltimate": true}, {"Id": "t", "CharacterId": "a"},
                              {"Id": "u", "CharacterId": "a", "IsHidden": true}, {"Id": "v"}]
    })");
    CharacterConfiguration characters(&config);
    CharacterId a("a"), b("b");
    EXPECT_TRUE(characters.IsExists(a) && !characters.IsExists(b));
    EXPECT_EQ(characters.GetAllCharacters().size(), 3u);
    EXPECT_EQ(characters.GetAllSkins(b), (std::vector{CharacterSkinId("1"), CharacterSkinId("3")}));
    EXPECT_EQ(characters.GetMaxLevel(a), 5);
    EXPECT_EQ(Failure([&] { characters.GetBaseDamage(b); }), "Can't find CharacterConfig with id b");
    EXPECT_EQ(Failure([&] { characters.GetStats(a, 3); }), "Can't find CharacterLevelConfig with level 3");
    EXPECT_EQ(Failure([&] { characters.GetBaseDamage({}); }), "Argument 'characterId' can't be null.");
    EXPECT_EQ(Failure([&] { characters.GetBaseDamage(CharacterId("c")); }),
              "Sequence contains more than one matching element");

    CharacterSkillConfiguration skills(&config);
    CharacterId owner;
    EXPECT_EQ(skills.GetAllSkills(a), (std::vector{SkillId("s"), SkillId("t")}));
    EXPECT_EQ(skills.GetAllUltimates(a), std::vector{SkillId("s")});
    EXPECT_TRUE(skills.TryGetCharacter(SkillId("s"), owner) && owner == a);
    EXPECT_FALSE(skills.TryGetCharacter(SkillId("u"), owner) || skills.TryGetCharacter(SkillId("v"), owner));
    EXPECT_EQ(Failure([&] { skills.GetMaxLevel(SkillId("u")); }), "Can't find CharacterSkillConfig with id u");
}

TEST(ContentPacks, AreDrawnByWeightWithoutRepeating) {
    AuthoredGameConfig config(R"({"ContentPackSet": [
        {"Id": "all", "DropAll": true, "DropSet": [
            {"Rarity": "Rare", "ContentDrop": [{"Content": {"$type": "HealContent"}},
                                               {"Content": {"$type": "SkillContent", "SkillId": "a"}}]},
            {"Rarity": "Common", "ContentDrop": [{"Content": {"$type": "SkillContent", "SkillId": "b"}}]}]},
        {"Id": "some", "DropCountSet": [{"Count": 1, "Weight": 0}, {"Count": 2, "Weight": 5}],
         "DropRaritySet": [{"Rarity": "Common", "Weight": 1}, {"Rarity": "Rare", "Weight": 0}],
         "DropSet": [{"Rarity": "Common", "ContentDrop": [{"Weight": 9, "Content": {"$type": "SkillContent", "SkillId": "a"}},
                                                          {"Weight": 1, "Content": {"$type": "SkillContent", "SkillId": "b"}}]}]},
        {"Id": "few", "DropCountSet": [{"Count": 3, "Weight": 1}], "DropRaritySet": [{"Rarity": "Common", "Weight": 1}],
         "DropSet": [{"Rarity": "Common", "ContentDrop": [{"Weight": 1, "Content": {"$type": "HealContent"}}]}]}
    ]})");
    ContentPackConfiguration packs(&config);
    auto random = RandomServiceProvider::Create(3);
    EXPECT_EQ(ContentPack(ContentPackId("few"), &packs, random.get()).DropContent().size(), 3u);  // one is repeated
    auto all = ContentPack(ContentPackId("all"), &packs, random.get()).DropContent();
    ASSERT_EQ(all.size(), 3u);
    EXPECT_TRUE(all[0].Rarity == Rarity::Rare && all[2].Rarity == Rarity::Common && all[0].IsHide);
    for (int i = 0; i < 50; ++i) {
        auto some = ContentPack(ContentPackId("some"), &packs, random.get()).DropContent();
        ASSERT_EQ(some.size(), 2u);
        EXPECT_FALSE(some[0].Content->IsMatch(*some[1].Content));
    }
    EXPECT_EQ(Failure([&] { packs.GetContentDrop(ContentPackId("some"), Rarity::Epic); }),
              "Can't find ContentPackDropConfig with rarity Epic");
}

// level:   ExtraLow  p0  p1 | Low  q0 | Medium  r0  r1 | High
// index:   0         1   2    3    4    5       6   7    8
TEST(QualitySettings, CountTheStepsBetweenLevels) {
    AuthoredGameConfig config(R"({"QualitySettings": {"IsQualityLevelControlEnabled": true,
        "PerformanceSettingsSet": [{"QualityLevel": "High", "LodBias": 2, "ResolutionScale": 1},
                                   {"QualityLevel": "Low", "LodBias": 1, "ResolutionScale": 0.5}],
        "QualityLevelTransition": [{"Transition": ["ResolutionScale", "LodBias"]}, {"Transition": ["LodBias"]},
                                   {"Transition": ["ResolutionScale", "LodBias"]}]}})");
    QualitySettingsConfiguration quality(&config);
    EXPECT_EQ(quality.MaxQualityIndex(), 8);
    const int indices[] = {0, 3, 5, 8}, levels[] = {0, 0, 0, 1, 1, 2, 2, 2, 3, 3},
              raised[] = {0, 1, 2, 0, 1, 0, 1, 2, 0, 0};
    for (int i = 0; i < 4; ++i) EXPECT_EQ(quality.ConvertToQualityIndex(static_cast<QualityLevel>(i)), indices[i]);
    for (int i = 0; i < 10; ++i) {
        EXPECT_EQ(static_cast<int>(quality.GetQuality(i)), levels[i]) << i;
        auto [level, parameters] = quality.ConvertToQuality(i);
        EXPECT_EQ(static_cast<int>(level), levels[i]) << i;
        EXPECT_EQ(static_cast<int>(parameters.Count()), raised[i]) << i;
    }
    ParametersQuality lower{{PerformanceSettingsParameter::ResolutionScale, QualityLevel::Low}};
    PerformanceSettingsData settings = quality.GetPerformanceSettings(QualityLevel::High, lower);
    EXPECT_TRUE(settings.ResolutionScale == 0.5f && settings.LodBias == 2);
    EXPECT_EQ(Failure([&] { quality.GetPerformanceSettings(QualityLevel::Medium); }),
              "Can't find PerformanceSettingsConfig with quality level Medium");

    auto ram = [&](int megabytes) { return quality.CalculateQualityLevel(megabytes); };
    EXPECT_TRUE(ram(5100) == QualityLevel::High && ram(5099) == QualityLevel::Medium && ram(0) == QualityLevel::Low);
    auto score = [&](float points) { return quality.CalculateQualityLevel(points); };
    EXPECT_TRUE(score(30) == QualityLevel::ExtraLow && score(31) == QualityLevel::Low &&
                score(1000) == QualityLevel::Medium);
    config.Config.QualitySettings->MinimalQualityLevel = QualityLevel::Medium;
    EXPECT_EQ(ram(0), QualityLevel::Medium);
}

TEST(DistrictProgression, FindsTheLevelOfItsExperience) {
    AuthoredGameConfig config(R"({"DistrictProgressionSet": [{"DistrictId": "d",
        "CounterExperienceRewards": [{"ProgressionCounterId": "y", "ExperienceReward": 5}, {"ProgressionCounterId": "x"}],
        "Levels": [{"Level": 1, "ExperienceRequired": 100}, {"Level": 2, "ExperienceRequired": 250},
                   {"Level": 3, "ExperienceRequired": 600}]}],
        "ProgressionCounterSet": {"Items": [{"$type": "KillEnemyProgressionCounterConfig", "Id": "x"},
                                            {"$type": "KillEnemyProgressionCounterConfig", "Id": "y"}]}})");
    DistrictProgressionConfigProvider provider(&config);
    DistrictProgressionConfiguration progression(&config, &provider);
    const DistrictProgressionConfig& district = provider.Get(DistrictId("d"));
    struct Case {
        int Experience;
        ProgressionLevelInfo Info;
    };
    for (const Case& one : {Case{0, {0, 0, 100, false}}, Case{99, {0, 99, 100, false}}, Case{100, {1, 0, 150, false}},
                            Case{300, {2, 50, 350, false}}, Case{600, {3, 0, 0, true}}, Case{9999, {3, 0, 0, true}}}) {
        EXPECT_EQ(progression.GetLevelInfo(one.Experience, district), one.Info) << one.Experience;
    }
    EXPECT_EQ(progression.GetMaxExperience(district), 600);
    EXPECT_EQ(progression.GetCounterExperienceReward(ProgressionCounterId("y"), district), 5);
    EXPECT_EQ(progression.GetAllCounters(district).size(), 2u);
    EXPECT_EQ(Failure([&] { provider.Get(DistrictId("e")); }), "Can't find DistrictProgressionConfig for district e");
}

TEST(SmallConfigurations, AnswerAsAuthored) {
    AuthoredGameConfig config(R"({
        "CashIconSet": [{"IconId": "A"}, {"IconId": "B", "MinAmount": 100}, {"IconId": "C", "MinAmount": 1000}],
        "WeaponAgainstVehicleConfig": {"DamageMultiplier": 0.5, "IgnoreWeaponList": ["Rocket"]},
        "Ad": {"DisableInterstitialPlacements": ["Again"]},
        "FeatureUnlockSet": [],
        "Campaign": {"CaseRewardSet": [{"Rewards": [{"Content": {"$type": "HealContent", "HealValue": 1}}]},
                                       {"Rewards": [{"Content": {"$type": "HealContent", "HealValue": 2}}]}]},
        "CharacterUnlockSequenceSet": {"DefaultSequenceId": "x", "Items": [
            {"Id": "x", "Sequence": [{"CharacterId": "a", "BoostPercent": 12.5}, {"CharacterId": "b"}]}]}
    })");
    CashIconConfiguration icons(&config);
    for (auto [amount, icon] : {std::pair(-5.0f, "A"), {99.5f, "A"}, {100.0f, "B"}, {999.0f, "B"}, {5000.0f, "C"}}) {
        EXPECT_EQ(icons.GetCashIcon(amount), SpriteAssetId(icon)) << amount;
    }
    WeaponAgainstVehicleConfiguration weapons(&config);
    EXPECT_TRUE(weapons.GetWeaponDamageMultiplier("Rocket") == 1 &&
                weapons.GetWeaponDamageMultiplier("rocket") == 0.5f);
    AdConfiguration ads(&config);
    EXPECT_TRUE(ads.IsInterstitialDisabled(InterstitialPlacementName::Again));
    EXPECT_TRUE(!ads.IsInterstitialDisabled(InterstitialPlacementName::AfterLevel) &&
                ads.InterstitialDelaySeconds() == 40);
    EXPECT_EQ(Failure([&] { FeatureUnlockConfiguration(&config).GetFeatureUnlockInfo(FeatureName::Progression); }),
              "Can't find FeatureUnlockConfig for feature name Progression");

    CampaignConfiguration campaign(&config);
    auto random = RandomServiceProvider::Create(1);
    auto heal = [&](int shown) {
        return dynamic_cast<HealContent&>(*campaign.GetCaseReward(1, shown, false, random.get()).at(0).Content)
            .HealValue;
    };
    EXPECT_TRUE(heal(1) == 1 && heal(2) == 2);
    int seen = 0;
    for (int i = 0; i < 50; ++i) seen |= heal(3 + i);
    EXPECT_EQ(seen, 3);
    EXPECT_EQ(Failure([&] { campaign.GetCaseReward(1, 0, false, random.get()); }), "Invalid value of argument");

    CharacterUnlockConfiguration unlocks(&config);
    auto sequence = unlocks.GetDefaultUnlockSequence();
    EXPECT_EQ(sequence.Sequence.at(0).BoostPercent, 12.5);
    EXPECT_FALSE(unlocks.TryGetUnlockSequence("y").has_value());
}

}  // namespace
}  // namespace game
