/*
 * Builds the services around the save in a container of their own and leads a new save through
 * them. Configs come from assets, remote data and content grants are replaced by stubs, and the
 * other services are installed by name. The test then looks up two config entries, migrates a
 * fresh state, and checks that the storage holds it and that Query can read it.
 */
#include <gtest/gtest.h>

#include "engine/container/Query.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Assets.h"
#include "game/common/Binding.h"
#include "game/common/LifetimeScopeBuilder.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/metagame/clothes/UnitInventorySetConfig.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/districts/IDistrictProgressionConfiguration.h"
#include "game/metagame/services/IGameMigrateService.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"
#include "game/metagame/skills/ICharacterSkillConfiguration.h"
#include "game/metagame/state/GameState.h"
#include "game/metagame/storage/IRemoteDataService.h"

namespace game {
namespace {

// Reports that loading is over and gives an empty JSON object for each key, so nothing remote is
// added to the configs from the assets.
struct NothingFromAfar final : Implements<IRemoteDataService> {
    bool IsInitialized() const override { return true; }
    bool IsLoadingFinished() const override { return true; }
    std::optional<std::string> GetData(std::string_view) const override { return "{}"; }
    Task<DataLoadResult> LoadData(TimeSpan) override { co_return DataLoadResult{}; }
};
// Accepts content and drops it, so the services can be built without anything being granted.
struct NoGrants final : Implements<IContentService> {
    void ApplyContent(Game&, const std::vector<std::shared_ptr<IContent>>&, const ResourceTransactionData&) override {}
    void ApplyContent(Game&, const std::shared_ptr<IContent>&, const ResourceTransactionData&) override {}
};

TEST(GameData, ComesOutOfTheContainer) {
    // Bound by its address, so it has to outlive the container; declared first, it is destroyed
    // last.
    ConfigProviderService configs({ConfigEntry(Assets::Load<GameConfig>("GameConfig")),
                                   ConfigEntry(Assets::Load<UnitInventorySetConfig>("UnitInventorySetConfig"))});
    ContainerBuilder container;
    LifetimeScopeBuilder builder(container);
    builder.BindInterfacesTo(&configs);
    builder.BindInterfacesTo<NothingFromAfar>();
    builder.BindInterfacesTo<NoGrants>();
    for (const char* service :
         {"DeviceSettingsProvider", "JsonSerializer", "GameStateSerializer", "GameStateStorage", "GameConfigModifier",
          "GameConfigProvider", "GameConfiguration", "ContentPackConfiguration", "CharacterConfiguration",
          "CharacterSkillConfiguration", "QualitySettingsConfiguration", "DistrictProgressionConfiguration",
          "DistrictProgressionConfigProvider", "DefaultUnitInventoryConfiguration", "UnitInventoryConfiguration",
          "GameMigrateService"}) {
        Binding::Install(service, builder);
    }
    std::unique_ptr<IObjectResolver> game = container.Build();

    EXPECT_EQ(game->Resolve<ICharacterSkillConfiguration>()->GetCharacter(SkillId("player_slam")),
              CharacterId("Player"));
    EXPECT_NO_THROW(game->Resolve<IDistrictProgressionConfiguration>()->GetViewInfo(DistrictId("Harbour")));
    auto state = std::make_shared<GameState>();
    state->Inventory.Cash.SetAmount(12);
    state->CharacterSet.Characters.push_back(std::make_shared<CharacterState>());
    state->CharacterSet.Characters.back()->Id = CharacterId("Player");
    // Migrating also hands the state to the storage: the next line expects the very same pointer,
    // not a copy.
    game->Resolve<IGameMigrateService>()->Migrate(state);
    EXPECT_EQ(game->Resolve<IGameStateStorage>()->Get(), state);
    Query::SetGame(game.get());
    EXPECT_EQ(Query::Ask("save.IsGenderSelected"), "false");
    // Query was given a plain pointer to what game owns, so it is cleared before game is
    // destroyed.
    Query::SetGame(nullptr);
    FrameLoop::Reset();
}

}  // namespace
}  // namespace game
