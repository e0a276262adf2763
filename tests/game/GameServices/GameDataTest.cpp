#include <gtest/gtest.h>

#include "engine/container/Query.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Assets.h"
#include "game/DefaultUtils/LifetimeScopeBuilder.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Services/ConfigProvider/ConfigProviderService.h"
#include "game/Services/Firebase/IRemoteDataService.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/ICharacterSkillConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/Progressions/IDistrictProgressionConfiguration.h"
#include "game/Velmora/Common/Metagame/Services/IContentService.h"
#include "game/Velmora/Common/Metagame/Services/IGameMigrateService.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"
#include "game/Velmora/Common/Metagame/State/GameState.h"

namespace game {
namespace {

struct NothingFromAfar final : Implements<IRemoteDataService> {
    bool IsInitialized() const override { return true; }
    bool IsLoadingFinished() const override { return true; }
    std::optional<std::string> GetData(std::string_view) const override { return "{}"; }
    Task<DataLoadResult> LoadData(TimeSpan) override { co_return DataLoadResult{}; }
};
struct NoGrants final : Implements<IContentService> {
    void ApplyContent(Game&, const std::vector<std::shared_ptr<IContent>>&, const ResourceTransactionData&) override {}
    void ApplyContent(Game&, const std::shared_ptr<IContent>&, const ResourceTransactionData&) override {}
};

TEST(GameData, ComesOutOfTheContainer) {
    ConfigProviderService configs({ConfigEntry(Assets::Load<GameConfig>("GameConfig"))});
    ContainerBuilder container;
    LifetimeScopeBuilder builder(container);
    builder.BindInterfacesTo(&configs);
    builder.BindInterfacesTo<NothingFromAfar>();
    builder.BindInterfacesTo<NoGrants>();
    for (const char* service :
         {"DeviceSettingsProvider", "JsonSerializer", "GameStateSerializer", "GameStateStorage", "GameConfigModifier",
          "GameConfigProvider", "GameConfiguration", "ContentPackConfiguration", "CharacterConfiguration",
          "CharacterSkillConfiguration", "QualitySettingsConfiguration", "DistrictProgressionConfiguration",
          "DistrictProgressionConfigProvider", "DefaultUnitInventoryConfiguration", "GameMigrateService"}) {
        Binding::Install(service, builder);
    }
    std::unique_ptr<IObjectResolver> game = container.Build();

    EXPECT_EQ(game->Resolve<ICharacterSkillConfiguration>()->GetCharacter(SkillId("player_slam")),
              CharacterId("Player"));
    EXPECT_NO_THROW(game->Resolve<IDistrictProgressionConfiguration>()->GetViewInfo(DistrictId("Harbour")));
    auto state = std::make_shared<GameState>();
    state->Inventory.Cash.SetAmount(12);
    game->Resolve<IGameMigrateService>()->Migrate(state);
    EXPECT_EQ(game->Resolve<IGameStateStorage>()->Get(), state);
    Query::SetGame(game.get());
    EXPECT_EQ(Query::Ask("save.IsGenderSelected"), "false");
    Query::SetGame(nullptr);
    FrameLoop::Reset();
}

}  // namespace
}  // namespace game
