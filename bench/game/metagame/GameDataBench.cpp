/*
 * Measures saving and loading a large game state, and reading a single configuration value.
 * FullGame fills a state from the loaded GameConfig and adds invented items, WriteFullGame
 * serializes it, and ReadFullGame parses bytes that the same serializer wrote beforehand.
 * ReadConfigurationValue builds the chain of configuration services over a stub for the remote
 * data, then asks through the interface as the game's code would.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/Assets.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/metagame/configuration/GameFeaturesConfiguration.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/heroes/CharacterConfig.h"
#include "game/metagame/skills/SkillConfig.h"
#include "game/metagame/state/GameState.h"
#include "game/metagame/storage/GameConfigModifier.h"
#include "game/metagame/storage/GameConfigProvider.h"
#include "game/metagame/storage/GameStateSerializer.h"
#include "game/metagame/storage/IRemoteDataService.h"
#include "game/metagame/storage/JsonSerializer.h"

namespace game {
namespace {

/// All characters with all their skins and skills, and 500 items.
GameState FullGame() {
    auto& config = *Assets::Load<GameConfig>("GameConfig");
    GameState state;
    state.DeviceId = "0f8fad5b-d9cb-469f-a165-70867728950e";
    state.ClientVersion = "0.24.0";
    for (const CharacterConfig& hero : *config.CharacterSet) {
        auto character = std::make_shared<CharacterState>();
        character->Id = hero.Id;
        character->Level = 10;
        // The configuration lists the skills of all heroes together, so each hero picks out its
        // own by id. The skins below work the same way.
        for (const CharacterSkillConfig& skill : *config.CharacterSkillSet) {
            if (skill.CharacterId == hero.Id)
                character->Skills.push_back(std::make_shared<SkillState>(SkillState{skill.Id, 5}));
        }
        for (const CharacterSkinConfig& skin : *config.CharacterSkinSet) {
            if (skin.CharacterId == hero.Id)
                character->SkinSet.Skins.push_back(std::make_shared<CharacterSkinState>(CharacterSkinState{skin.Id}));
        }
        state.CharacterSet.Characters.push_back(character);
    }
    for (int i = 0; i < 200; ++i) {
        std::string name = "item_number_" + std::to_string(i);
        state.CustomizationInventorySet.ObtainedItemSet.emplace_back(name);
        // The first hundred names go into all four collections and the rest into the customization
        // items alone: 200 + 3 * 100 = 500.
        if (i >= 100) continue;
        state.WeaponInventorySet.WeaponStateSet.push_back(
            std::make_shared<WeaponInventoryState>(WeaponInventoryState{WeaponId(name), i}));
        state.WorldLootSpawnSet.WorldLootSpawnStates.push_back(
            std::make_shared<WorldLootSpawnState>(WorldLootSpawnState{MissionPointId(name), 1.5 * i, 300}));
        state.OfferSet.AcceptLog[OfferId(name)] = {i, DateTime::FromDate(2026, 1, 1)};
    }
    return state;
}

// Aim: 0.5 ms.
void WriteFullGame(benchmark::State& bench) {
    GameState state = FullGame();
    GameStateSerializer serializer;
    IGameStateSerializer& saver = serializer;
    std::size_t size = 0;
    // The size is kept for the counter, which also gives the result a use. The state is built
    // outside the loop and isn't timed.
    for (auto _ : bench) size = saver.SerializeToBytes(state).size();
    bench.counters["bytes"] = static_cast<double>(size);
}
BENCHMARK(WriteFullGame)->Unit(benchmark::kMicrosecond);

// Aim: 1 ms.
void ReadFullGame(benchmark::State& bench) {
    GameStateSerializer serializer;
    IGameStateSerializer& saver = serializer;
    // Written once before the timing, so the loop covers parsing alone.
    std::string bytes = saver.SerializeToBytes(FullGame());
    for (auto _ : bench) benchmark::DoNotOptimize(saver.Deserialize<GameState>(bytes));
}
BENCHMARK(ReadFullGame)->Unit(benchmark::kMicrosecond);

// Remote data that counts as loaded from the start and answers each key with an empty JSON object,
// so the benchmark needs no network.
struct NothingFromAfar final : Implements<IRemoteDataService> {
    bool IsInitialized() const override { return true; }
    bool IsLoadingFinished() const override { return true; }
    std::optional<std::string> GetData(std::string_view) const override { return "{}"; }
    Task<DataLoadResult> LoadData(TimeSpan) override { co_return DataLoadResult{}; }
};

// Aim: as fast as reading through a pointer, since people do it several times per frame.
void ReadConfigurationValue(benchmark::State& bench) {
    // Each object gets pointers to earlier ones, so the order of these declarations matters: they
    // are destroyed in reverse, and none outlives what it points to.
    NothingFromAfar remote;
    JsonSerializer json;
    GameConfigModifier modifier(&json, &remote);
    ConfigProviderService configs({ConfigEntry(Assets::Load<GameConfig>("GameConfig"))});
    GameConfigProvider provider(&configs, &modifier, &remote);
    GameFeaturesConfiguration features(&provider);
    IGameFeaturesConfiguration* asked = &features;
    for (auto _ : bench) {
        // Makes the compiler treat the pointer as possibly changed, so it can't resolve the
        // virtual call in advance or move it out of the loop.
        benchmark::DoNotOptimize(asked);
        benchmark::DoNotOptimize(asked->AttackersLimit());
    }
}
BENCHMARK(ReadConfigurationValue);

}  // namespace
}  // namespace game
