#include "game/start/GameMigrateService.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>

#include "engine/base/Errors.h"
#include "engine/base/JsonWriter.h"
#include "engine/program/Application.h"
#include "engine/scene/Assets.h"
#include "game/metagame/clothes/DefaultUnitInventoryConfiguration.h"
#include "game/metagame/configuration/GameConfiguration.h"
#include "game/metagame/configuration/QualitySettingsConfiguration.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/heroes/CharacterConfiguration.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/ContentPackConfiguration.h"
#include "game/metagame/shop/IContentService.h"
#include "game/units/inventory/UnitInventoryConfiguration.h"

namespace game {
namespace {

struct Provider final : Implements<IGameConfigProvider> {
    GameConfig* Get() override { return Assets::Load<GameConfig>("GameConfig"); }
};
struct Storage final : Implements<IGameStateStorage> {
    bool IsStateExists() override { return State != nullptr; }
    const std::shared_ptr<GameState>& Get() override { return State; }
    void Save(std::shared_ptr<GameState> gameState) override {
        State = std::move(gameState);
        ++Saves;
    }
    void Save() override { ++Saves; }
    void Discard() override { State.reset(); }
    std::shared_ptr<GameState> State;
    int Saves = 0;
};
struct Contents final : Implements<IContentService> {
    void ApplyContent(Game& game, const std::vector<std::shared_ptr<IContent>>& contents,
                      const ResourceTransactionData& data) override {
        if (IsBroken) throw InvalidOperationError("broken");
        Reason = *data.Reason + " " + *data.Details;
        for (const auto& content : contents) ApplyContent(game, content, data);
    }
    void ApplyContent(Game& game, const std::shared_ptr<IContent>& content, const ResourceTransactionData&) override {
        if (auto* hero = dynamic_cast<CharacterContent*>(content.get())) {
            auto character = std::make_shared<CharacterState>();
            character->Id = hero->CharacterId;
            return game.State()->CharacterSet.Characters.push_back(character);
        }
        auto& item = dynamic_cast<CustomizationItemObtainedContent&>(*content);
        game.State()->CustomizationInventorySet.ObtainedItemSet.push_back(item.CustomizationItemId);
        ++Granted;
    }
    std::string Reason;
    int Granted = 0;
    bool IsBroken = false;
};

struct Wardrobe final : Implements<IUnitInventoryConfiguration> {
    bool IsExists(const CustomizationItemId& id) const override { return id != CustomizationItemId("renamed"); }
    const IUnitInventoryItemConfig& GetInventoryItemConfig(const CustomizationItemId&) const override {
        throw NotImplementedError("not asked here");
    }
    std::vector<const IUnitInventoryItemConfig*> GetInventoryItemsByType(CustomizationItemType) const override {
        return {};
    }
};

class GameMigrateServiceTest : public testing::Test {
protected:
    GameMigrateServiceTest() { Application::SetVersion("0.25.1", Application::Commit()); }
    ~GameMigrateServiceTest() override { Application::SetVersion(_version, Application::Commit()); }

    /// A game saved by this version, with something for each step to change.
    static std::shared_ptr<GameState> SavedBy(std::optional<std::string> version) {
        auto state = std::make_shared<GameState>();
        state->ClientVersion = std::move(version);
        for (const char* id : {"Spider", "Vera"}) {
            auto character = std::make_shared<CharacterState>();
            character->Id = CharacterId(id);
            character->SkinSet.SelectedSkin = CharacterSkinId("old");
            character->SkinSet.Skins.push_back(
                std::make_shared<CharacterSkinState>(CharacterSkinState{CharacterSkinId("old")}));
            state->CharacterSet.Characters.push_back(character);
        }
        state->CharacterSet.SelectedCharacter = CharacterId("Spider");
        auto chain = std::make_shared<MissionChainProgressState>();
        chain->ChainId = MissionChainId("Mission_intro_chain_name");
        state->MissionChainSetProgress.MissionChainSetProgress.push_back(chain);
        state->WorldLootSpawnSet.WorldLootSpawnStates.push_back(std::make_shared<WorldLootSpawnState>());
        state->OutpostProgress.OutpostSet[OutpostId("docks")] = std::make_shared<OutpostState>();
        state->ChallengeProgress.CompleteAmount = 4;
        state->ChallengeProgress.CompletedChallenges.push_back(std::make_shared<ChallengeProgressCompletionState>());
        state->QualityLevel = QualityLevel::Low;
        state->Inventory.Cash.SetAmount(500);
        state->Inventory.SafeCash.SetAmount(9);
        state->VehiclesProgressState.ObtainedCars.emplace_back("Taxi");
        state->Inventory.InterstitialAdTokens.SetAmount(3);
        return state;
    }
    std::shared_ptr<GameState> Migrated(std::optional<std::string> version) {
        auto state = SavedBy(std::move(version));
        Service.Migrate(state);
        EXPECT_EQ(Saved.State, state);
        return state;
    }

    Provider Config;
    Storage Saved;
    Contents Granting;
    CharacterConfiguration Characters{&Config};
    DefaultUnitInventoryConfiguration Clothes{&Config};
    GameConfiguration Root{&Config};
    ContentPackConfiguration Packs{&Config};
    QualitySettingsConfiguration Quality{&Config};
    Wardrobe Wearable;
    GameMigrateService Service{&Saved, &Characters, &Clothes, &Root, &Packs, &Granting, &Quality, &Wearable};

private:
    std::string _version = Application::Version();
};

TEST_F(GameMigrateServiceTest, RunsEachStepThatIsNewerThanTheSave) {
    struct Step {
        const char* Last;  // the last version that needs it
        const char* First;
        bool (*HasRun)(const GameState& state);
    };
    const Step steps[] = {
        {"0.7.9", "0.8.0", [](auto& s) { return s.MissionChainSetProgress.MissionChainSetProgress.empty(); }},
        {"0.9.4", "0.9.5", [](auto& s) { return s.CharacterSet.SelectedCharacter == CharacterId("Player"); }},
        {"0.9.4.7", "0.9.5", [](auto& s) { return s.CharacterSet.Characters[1]->SkinSet.Skins.size() == 1; }},
        {"0.10", "0.11.0",
         [](auto& s) {
             auto& items = s.CustomizationInventorySet.ObtainedItemSet;
             return std::find(items.begin(), items.end(), CustomizationItemId("torso_hoodie")) != items.end();
         }},
        {"0.11.9", "0.12.0", [](auto& s) { return s.WorldLootSpawnSet.WorldLootSpawnStates.empty(); }},
        {"0.12.4", "0.12.5",
         [](auto& s) {
             auto& chains = s.MissionChainSetProgress.MissionChainSetProgress;
             return !chains.empty() && chains[0]->ChainId == MissionChainId("missions/chains/Intro");
         }},
        {"0.13.0", "0.14.0", [](auto& s) { return s.OutpostProgress.OutpostSet.IsEmpty(); }},
        {"0.16.2", "0.16.3", [](auto& s) { return s.ChallengeProgress.CompleteAmount == 0; }},
        {"0.17.1", "0.17.2", [](auto& s) { return s.ChallengeProgress.CompletedChallenges.empty(); }},
        {"0.17.4", "0.17.5", [](auto& s) { return s.QualityLevel == QualityLevel::Medium; }},
        {"0.22.9", "0.23.0",
         [](auto& s) {
             return s.Inventory.Cash.Amount() == 0 && s.Inventory.SafeCash.Amount() == 500 &&
                    s.VehiclesProgressState.ObtainedCars.empty();
         }},
        {"0.23.0", "0.24.0", [](auto& s) { return s.Inventory.InterstitialAdTokens.Amount() == 0; }},
    };
    for (const Step& step : steps) {
        EXPECT_TRUE(step.HasRun(*Migrated(step.Last))) << step.Last;
        EXPECT_FALSE(step.HasRun(*Migrated(step.First))) << step.First;
    }
    auto raised = Migrated("0.17.2");
    EXPECT_EQ(raised->Quality.QualityIndex, Quality.ConvertToQualityIndex(QualityLevel::Medium));
    EXPECT_EQ(raised->ClientVersion, "0.25.1");
    for (std::optional<std::string> unknown : {std::optional<std::string>(), std::optional<std::string>("beta")}) {
        EXPECT_EQ(WriteJson(*Migrated(unknown)), WriteJson(*Migrated("0.7.9")));
    }
    EXPECT_EQ(Granting.Reason, "Migration v0_11_0");
}

TEST_F(GameMigrateServiceTest, RepairsEverySave) {
    auto state = SavedBy("0.25.1");
    state->CharacterSet.Characters[1]->SkinSet = {};
    state->CustomizationInventorySet.EquippedItems.Items[CustomizationItemType::Hair] =
        CustomizationItemId("hair_curls");
    Service.Migrate(state);
    EXPECT_EQ(state->CharacterSet.Characters[1]->SkinSet.SelectedSkin, CharacterSkinId("vera_default"));
    EXPECT_EQ(state->CharacterSet.Characters[0]->SkinSet.SelectedSkin, CharacterSkinId("old"));
    auto& clothes = state->CustomizationInventorySet;
    EXPECT_EQ(*clothes.EquippedItems.Items.Find(CustomizationItemType::Hair), CustomizationItemId("hair_curls"));
    EXPECT_EQ(clothes.EquippedItems.Items.Count(), 9u);
    EXPECT_EQ(clothes.ObtainedItemSet.size(), 9u);
    EXPECT_EQ(Saved.Saves, 1);
    Service.Migrate(state);
    EXPECT_EQ(clothes.ObtainedItemSet.size(), 9u);
}

// Whatever is missing from a save, there is always a playable hero, with clothes that exist; anything unknown to this
// version stays.
TEST_F(GameMigrateServiceTest, AlwaysHasAPlayableHero) {
    struct Case {
        const char* Name;
        std::function<void(GameState&)> Damage;
        const char* Played;
    };
    for (const Case& one : {
             Case{"nobody", [](GameState& state) { state.CharacterSet = {}; }, "Player"},
             Case{"only one who is gone", [](GameState& state) { state.CharacterSet.Characters.pop_back(); }, "Player"},
             Case{"nobody selected", [](GameState& state) { state.CharacterSet.SelectedCharacter = {}; }, "Vera"},
             Case{"a skin that is gone",
                  [](GameState& state) {
                      state.CharacterSet.Characters[1]->SkinSet.SelectedSkin = CharacterSkinId("renamed");
                  },
                  "Vera"},
             Case{"clothes that are gone",
                  [](GameState& state) {
                      state.CustomizationInventorySet.EquippedItems.Items[CustomizationItemType::Hair] =
                          CustomizationItemId("renamed");
                  },
                  "Vera"},
         }) {
        SCOPED_TRACE(one.Name);
        auto state = SavedBy("0.25.1");
        state->CharacterSet.Characters[0]->Id = CharacterId("OldHero");
        state->CharacterSet.SelectedCharacter = CharacterId("OldHero");
        const std::size_t before = state->CharacterSet.Characters.size();
        for (const char* id : {"OldHero", "Vera", "Bruno"}) {
            state->HeroesSquad.Members.push_back(
                std::make_shared<HeroSquadMemberState>(HeroSquadMemberState{CharacterId(id)}));
        }
        one.Damage(*state);
        Service.Migrate(state);
        const CharacterSetState& set = state->CharacterSet;
        EXPECT_EQ(set.SelectedCharacter, CharacterId(one.Played));
        EXPECT_GE(set.Characters.size(), std::min<std::size_t>(before, 1));
        auto health = std::find_if(set.CharacterHealthSet.begin(), set.CharacterHealthSet.end(),
                                   [&](const auto& entry) { return entry->Id == set.SelectedCharacter; });
        ASSERT_NE(health, set.CharacterHealthSet.end());
        EXPECT_EQ((*health)->HealthNormalized, 1);
        const auto& hero = *std::find_if(set.Characters.begin(), set.Characters.end(),
                                         [&](const auto& character) { return character->Id == set.SelectedCharacter; });
        EXPECT_EQ(hero->SkinSet.SelectedSkin, Characters.GetDefaultSkin(hero->Id));
        EXPECT_EQ(hero->SkinSet.Skins.back()->Id, hero->SkinSet.SelectedSkin) << "the unknown one stays saved";
        for (const auto& member : state->HeroesSquad.Members) {
            EXPECT_TRUE(
                std::ranges::any_of(set.Characters, [&](const auto& it) { return it->Id == member->CharacterId; }));
        }
        for (const auto& [place, item] : state->CustomizationInventorySet.EquippedItems.Items.Items()) {
            EXPECT_TRUE(Wearable.IsExists(item));
        }
    }
}

TEST_F(GameMigrateServiceTest, LeavesTheGameAsItWasWhenAStepFails) {
    Granting.IsBroken = true;
    auto state = SavedBy("0.7.0");
    std::string before = WriteJson(*state);
    EXPECT_THROW(Service.Migrate(state), InvalidOperationError);
    EXPECT_EQ(WriteJson(*state), before);
    EXPECT_EQ(Saved.Saves, 0);
}

TEST_F(GameMigrateServiceTest, NeverRunsAStepTwice) {
    for (const char* running : {"0.3.0", "nightly"}) {  // a program without a proper version
        Application::SetVersion(running, Application::Commit());
        auto state = Migrated("0.22.0");
        EXPECT_EQ(state->Inventory.SafeCash.Amount(), 500);
        Service.Migrate(state);
        EXPECT_EQ(state->Inventory.SafeCash.Amount(), 500);
    }
    EXPECT_EQ(Migrated("0.99.0")->ClientVersion, "0.99.0");
}

}  // namespace
}  // namespace game
