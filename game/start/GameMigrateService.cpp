/*
 * Brings a saved game up to what the running program expects. Migrate clones the state, repairs
 * the clothes, runs the steps from the Steps table that are newer than the save, and then makes
 * sure that a playable hero is selected. Only after all of this does it overwrite the caller's
 * state and store it. The steps are small edits gated by version, whereas Repair, EnsureHero and
 * FindLastPlace run on each call and therefore must do no harm when repeated.
 */
#include "game/start/GameMigrateService.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <optional>
#include <string_view>

#include "engine/program/Application.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/ObjectCloner.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/metagame/clothes/IDefaultUnitInventoryConfiguration.h"
#include "game/metagame/configuration/IGameConfiguration.h"
#include "game/metagame/configuration/IQualitySettingsConfiguration.h"
#include "game/metagame/configuration/QualityLevelUtility.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/heroes/ICharacterConfiguration.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/ContentPack.h"
#include "game/metagame/shop/IContentPackConfiguration.h"
#include "game/metagame/shop/IContentService.h"
#include "game/units/inventory/UnitInventoryConfiguration.h"

namespace game {

BINDING(GameMigrateService) { builder.BindInterfacesTo<GameMigrateService>(); }

namespace {

/// Two to four whole numbers; a missing one counts as below 0. Empty if the text isn't a version: older than all.
using Version = std::optional<std::array<int, 4>>;

// Compares as numbers, not as text, so 0.9.5 is older than 0.11.0. "0.9.5" becomes {0, 9, 5, -1},
// and "0.9" becomes {0, 9, -1, -1}, which sorts just before "0.9.0". Letters, an empty part or a
// number too large for int give an empty result.
Version ParseVersion(std::string_view text) {
    std::array<int, 4> parts{-1, -1, -1, -1};
    std::size_t count = 0;
    const char* at = text.data();
    const char* end = at + text.size();
    while (count < parts.size()) {
        auto [next, error] = std::from_chars(at, end, parts[count]);
        // from_chars accepts a minus sign, so negative numbers are refused here; -1 has to keep
        // meaning a missing part.
        if (error != std::errc{} || parts[count++] < 0) return std::nullopt;
        // The text ended right after a number. "7" stops here with a count of 1 and is refused,
        // while "0.7" passes.
        if (next == end) return count >= 2 ? Version(parts) : std::nullopt;
        if (*next != '.') return std::nullopt;
        at = next + 1;
    }
    // Reached when a dot follows the fourth number, as in "1.2.3.4.5".
    return std::nullopt;
}

template <class Id> void Rename(Id& id, const char* from, const char* to) {
    if (id == Id(from)) id = Id(to);
}

// Replaces the whole set, so skins owned before are dropped. The selected skin is also the one in
// the list, as EnsureSkin requires.
void WearOnly(CharacterState& character, CharacterSkinId skin) {
    character.SkinSet = {skin, {std::make_shared<CharacterSkinState>(CharacterSkinState{skin})}};
}

}  // namespace

// Keep the versions ascending, because steps run from top to bottom and later ones build on
// earlier ones. A save from 0.12.0 skips the first four entries and runs the other seven. A
// version that ParseVersion can't read would sort below all saves, and its step would never run.
const GameMigrateService::Step GameMigrateService::Steps[] = {
    {"0.8.0", &GameMigrateService::RestartStory},
    {"0.9.5", &GameMigrateService::RenameHero},
    {"0.11.0", &GameMigrateService::GrantStartClothes},
    {"0.12.0", &GameMigrateService::ForgetWorldLoot},
    {"0.12.5", &GameMigrateService::RenameFirstChain},
    {"0.14.0", &GameMigrateService::ForgetOutposts},
    {"0.16.3", &GameMigrateService::ForgetChallenges},
    {"0.17.2", &GameMigrateService::ForgetCompletedChallenges},
    {"0.17.5", &GameMigrateService::TurnQualityLevelIntoIndex},
    {"0.23.0", &GameMigrateService::MoveCashToSafeHouse},
    {"0.24.0", &GameMigrateService::ForgetInterstitialTokens},
};

GameMigrateService::GameMigrateService(IGameStateStorage* gameStateStorage,
                                       ICharacterConfiguration* characterConfiguration,
                                       IDefaultUnitInventoryConfiguration* defaultUnitInventoryConfiguration,
                                       IGameConfiguration* gameConfiguration,
                                       IContentPackConfiguration* contentPackConfiguration,
                                       IContentService* contentService,
                                       IQualitySettingsConfiguration* qualitySettingsConfiguration,
                                       IUnitInventoryConfiguration* unitInventoryConfiguration)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _characterConfiguration(AssertUtils::NotNull(characterConfiguration, "characterConfiguration")),
      _defaultUnitInventoryConfiguration(
          AssertUtils::NotNull(defaultUnitInventoryConfiguration, "defaultUnitInventoryConfiguration")),
      _gameConfiguration(AssertUtils::NotNull(gameConfiguration, "gameConfiguration")),
      _contentPackConfiguration(AssertUtils::NotNull(contentPackConfiguration, "contentPackConfiguration")),
      _contentService(AssertUtils::NotNull(contentService, "contentService")),
      _qualitySettingsConfiguration(AssertUtils::NotNull(qualitySettingsConfiguration, "qualitySettingsConfiguration")),
      _unitInventoryConfiguration(*unitInventoryConfiguration) {}

void GameMigrateService::Migrate(const std::shared_ptr<GameState>& gameState) {
    // Works on a copy: if a step failed halfway, the next start would change the same game again.
    auto migrated = std::make_shared<GameState>(ObjectCloner::DeepClone(*gameState));
    // A save without a version is read as empty text, which sorts below each step, so the whole
    // table runs.
    Version saved = ParseVersion(gameState->ClientVersion.value_or(""));
    Repair(migrated);
    // Never older than the steps already run, or than the program that saved the game; otherwise they would run again.
    std::string stamp = Application::Version();
    // The comparison is strict: a save stamped 0.23.0 has already had that step, and only 0.24.0
    // remains for it.
    for (const Step& step : Steps) {
        if (saved < ParseVersion(step.Version)) (this->*step.Run)(migrated);
        // With a program at 0.23.0 and a last step at 0.24.0, the stamp rises to 0.24.0, and the
        // next start doesn't clear the tokens again.
        if (ParseVersion(stamp) < ParseVersion(step.Version)) stamp = step.Version;
    }
    // Has to follow the steps, since RenameHero changes the very ids that are checked here.
    EnsureHero(migrated);
    FindLastPlace(*migrated);
    // A save from 0.30.0 opened by a program at 0.25.0 keeps its 0.30.0. The dereference needs no
    // check of its own: an absent version is empty and can't be greater than the stamp.
    if (ParseVersion(stamp) < saved) stamp = *gameState->ClientVersion;
    migrated->ClientVersion = stamp;
    *gameState = std::move(*migrated);
    // The caller's object now holds the result under the same pointer, so other holders see it
    // too. An exception further up skips both the overwrite and the save.
    _gameStateStorage.Save(gameState);
}

// For each clothing type that has a default, puts the default on if nothing is worn there or the
// worn item no longer exists. The default also joins the obtained items once, even if something
// else is worn. Types without a default stay as they are.
void GameMigrateService::Repair(const State& state) {
    CustomizationInventorySetState& clothes = state->CustomizationInventorySet;
    for (const auto& [type, item] : _defaultUnitInventoryConfiguration.DefaultItems().Items()) {
        const CustomizationItemId* worn = clothes.EquippedItems.Items.Find(type);
        if (worn == nullptr || !_unitInventoryConfiguration.IsExists(*worn)) clothes.EquippedItems.Items[type] = item;
        auto& obtained = clothes.ObtainedItemSet;
        if (std::find(obtained.begin(), obtained.end(), item) == obtained.end()) obtained.push_back(item);
    }
}

/// It used to be two whole numbers among the counters.
void GameMigrateService::FindLastPlace(GameState& state) {
    OrderedMap<std::string, int>& counters = state.InternalStats.Data;
    // Both counters are needed; one alone is left where it is. Once they are removed, later calls
    // return here, so no version check is needed.
    const int *x = counters.Find("Last place, x"), *z = counters.Find("Last place, z");
    if (x == nullptr || z == nullptr) return;
    // Read before the removal below, because x and z point into the counters. Values of 120 and
    // -45 become the place {120, -45}.
    state.Player.LastPlace = {static_cast<float>(*x), static_cast<float>(*z)};
    counters.Remove("Last place, x");
    counters.Remove("Last place, z");
}

/// Makes the hero wear a skin that he owns and that this version has.
void GameMigrateService::EnsureSkin(CharacterState& character) const {
    // Keeps the worn skin if the hero owns it and it is known, else takes the first owned skin
    // that is known, else adds the default. Owning A and B while wearing C, with B and D known,
    // ends in wearing B.
    const std::vector<CharacterSkinId> known = _characterConfiguration.GetAllSkins(character.Id);
    if (known.empty()) throw InvalidOperationError("The hero " + character.Id.Text() + " has no skin");
    // These names refer to the parts of SkinSet itself, so assigning to them changes the
    // character.
    auto& [selected, skins] = character.SkinSet;
    auto isKnown = [&](const auto& skin) { return std::ranges::find(known, skin->Id) != known.end(); };
    auto isWorn = [&](const auto& skin) { return skin->Id == selected && isKnown(skin); };
    if (std::ranges::any_of(skins, isWorn)) return;
    // Unknown skins stay in the list. The default has to be among the known ones, since the search
    // below counts on finding a match.
    if (std::ranges::none_of(skins, isKnown)) {
        const CharacterSkinId standard = _characterConfiguration.GetDefaultSkin(character.Id);
        skins.push_back(std::make_shared<CharacterSkinState>(CharacterSkinState{standard}));
    }
    selected = (*std::ranges::find_if(skins, isKnown))->Id;
}

/// Whatever happened to the save, makes sure that a hero of this version can be played. Others stay saved.
void GameMigrateService::EnsureHero(const State& state) {
    CharacterSetState& set = state->CharacterSet;
    auto isPlayable = [&](const auto& character) { return _characterConfiguration.IsExists(character->Id); };
    // Searches anew on each call, because granting the start pack can grow the list and invalidate
    // an earlier iterator.
    auto first = [&] { return std::find_if(set.Characters.begin(), set.Characters.end(), isPlayable); };
    if (first() == set.Characters.end()) {
        GrantOfStartPack<CharacterContent>(state, "hero");
        if (first() == set.Characters.end()) throw InvalidOperationError("The start pack has no hero");
    }
    // Temporary heroes get the same care as owned ones: a level of at least 1, a wearable skin and
    // a health record.
    for (const auto* list : {&set.Characters, &set.TemporaryCharacters}) {
        for (const auto& character : *list) {
            if (!isPlayable(character)) continue;
            character->Level = std::max(character->Level, 1);
            EnsureSkin(*character);
            auto isHis = [&](const auto& health) { return health->Id == character->Id; };
            auto& health = set.CharacterHealthSet;
            if (std::none_of(health.begin(), health.end(), isHis)) {
                health.push_back(std::make_shared<CharacterHealthState>(CharacterHealthState{character->Id, 1}));
            }
        }
    }
    // A selection may point to a temporary hero. Otherwise it falls back to the first playable
    // owned hero, which is certain to exist after the check above.
    for (CharacterId* id : {&set.SelectedCharacter, &set.PreviousSelectedCharacter}) {
        auto isHe = [&](const auto& character) { return character->Id == *id && isPlayable(character); };
        bool isThere = std::any_of(set.Characters.begin(), set.Characters.end(), isHe) ||
                       std::any_of(set.TemporaryCharacters.begin(), set.TemporaryCharacters.end(), isHe);
        if (!isThere) *id = (*first())->Id;
    }
    // Drops members whose hero is in neither list. Playability isn't asked here, so a member whose
    // hero is saved but unknown to this version stays.
    std::erase_if(state->HeroesSquad.Members, [&](const auto& member) {
        auto isHe = [&](const auto& character) { return character->Id == member->CharacterId; };
        return std::ranges::none_of(set.Characters, isHe) && std::ranges::none_of(set.TemporaryCharacters, isHe);
    });
}

void GameMigrateService::RestartStory(const State& state) { state->MissionChainSetProgress = {}; }

// Renames the id in the selection, both hero lists and the health records together, so that they
// still match each other.
void GameMigrateService::RenameHero(const State& state) {
    CharacterSetState& set = state->CharacterSet;
    auto rename = [](CharacterId& id) { Rename(id, "Spider", "Player"); };
    rename(set.SelectedCharacter);
    rename(set.PreviousSelectedCharacter);
    for (const auto& character : set.Characters) rename(character->Id);
    for (const auto& character : set.TemporaryCharacters) rename(character->Id);
    for (const auto& health : set.CharacterHealthSet) rename(health->Id);
    // Puts each owned hero that exists into the default skin alone, not just the renamed one.
    // Temporary heroes keep their skins.
    for (const auto& character : set.Characters) {
        if (_characterConfiguration.IsExists(character->Id)) {
            WearOnly(*character, _characterConfiguration.GetDefaultSkin(character->Id));
        }
    }
}

// Opens the start pack but applies only the items of type Content, so an existing save doesn't
// receive the rest of the pack again. EnsureHero relies on the grant landing in this same state,
// as it searches the hero list right afterwards.
template <class Content> void GameMigrateService::GrantOfStartPack(const State& state, const char* details) {
    ContentPack pack(_gameConfiguration.GetInitialContentPack(), &_contentPackConfiguration,
                     RandomServiceProvider::GetDefault());
    std::vector<std::shared_ptr<IContent>> contents;
    for (const ContentItem& item : pack.DropContent()) {
        if (std::dynamic_pointer_cast<Content>(item.Content)) contents.push_back(item.Content);
    }
    Game game(state);
    _contentService.ApplyContent(game, contents, {ResourceFlowEvent::Migration, details});
}

void GameMigrateService::GrantStartClothes(const State& state) {
    GrantOfStartPack<CustomizationItemObtainedContent>(state, "v0_11_0");
}

void GameMigrateService::ForgetWorldLoot(const State& state) { state->WorldLootSpawnSet = {}; }

// The accepted id must change along with the records, or it would name a chain that is no longer
// listed.
void GameMigrateService::RenameFirstChain(const State& state) {
    auto rename = [](MissionChainId& id) { Rename(id, "Mission_intro_chain_name", "missions/chains/Intro"); };
    for (const auto& chain : state->MissionChainSetProgress.MissionChainSetProgress) rename(chain->ChainId);
    rename(state->MissionChainSetProgress.AcceptedMissionChainId);
}

void GameMigrateService::ForgetOutposts(const State& state) { state->OutpostProgress = {}; }
void GameMigrateService::ForgetChallenges(const State& state) { state->ChallengeProgress = {}; }
// Clears one list and keeps the rest of the progress. For saves older than 0.16.3 the step before
// has already reset all of it.
void GameMigrateService::ForgetCompletedChallenges(const State& state) {
    state->ChallengeProgress.CompletedChallenges.clear();
}

// Without a stored level, Quality simply keeps its defaults. Otherwise the level is shifted first,
// because the index is derived from the shifted one.
void GameMigrateService::TurnQualityLevelIntoIndex(const State& state) {
    state->Quality = {};
    if (!state->QualityLevel) return;
    state->QualityLevel = Metagame::QualityLevelUtility::GetNextQuality(*state->QualityLevel, true);  // one was added
    state->Quality.QualityIndex = _qualitySettingsConfiguration.ConvertToQualityIndex(*state->QualityLevel);
}

// Cash has to be copied before it is zeroed: 500 in Cash becomes 500 in SafeCash and 0 in Cash.
// SafeCash is overwritten, not added to.
void GameMigrateService::MoveCashToSafeHouse(const State& state) {
    state->SafeHouse = {};
    state->Inventory.SafeCash.SetAmount(state->Inventory.Cash.Amount());
    state->Inventory.Cash.SetAmount(0);
    state->VehiclesProgressState = {};
}

void GameMigrateService::ForgetInterstitialTokens(const State& state) {
    state->Inventory.InterstitialAdTokens.SetAmount(0);
}

}  // namespace game
