/*
 * Asks the navigation configuration for the category of each mission, challenge and outpost in the
 * game's data. It is installed in a small container of its own and fed with its config asset, so
 * no game has to run.
 */
#include <gtest/gtest.h>

#include "engine/container/ContainerBuilder.h"
#include "engine/scene/Assets.h"
#include "game/activities/challenges/ChallengesConfigurations.h"
#include "game/activities/missions/configurations/MissionChainsDatabase.h"
#include "game/activities/outposts/OutpostConfigurations.h"
#include "game/common/Binding.h"
#include "game/common/LifetimeScopeBuilder.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/world/navigation/NavigationConfig.h"

namespace game {
namespace {

/// Without a category, offering or ending an activity would fail in the middle of the game.
TEST(ActivityCategories, HaveWhateverCanBeOffered) {
    ConfigProviderService configs({ConfigEntry(Assets::Load<NavigationConfig>("NavigationConfig"))});
    ContainerBuilder container;
    LifetimeScopeBuilder builder(container);
    builder.BindInterfacesTo(&configs);
    Binding::Install("NavigationConfiguration", builder);
    const auto game = container.Build();
    // Looks an id up by its text and expects no exception. EXPECT lets the loops go on after a
    // failure, so one run reports each activity that lacks a category.
    auto check = [&](const TextId& id) {
        EXPECT_NO_THROW(game->Resolve<INavigationConfiguration>()->GetActivityCategory(std::string(*id.Value())));
    };
    for (const auto& chain : Assets::Load<MissionChainsDatabase>("MissionChainsDatabase")->GetAllChains()) {
        for (const MissionDatabaseEntry& entry : chain.missions) check(entry.MissionConfig->Id);
    }
    // Challenges are looked up by the id of their mission, outposts by their own.
    for (const auto& entry : Assets::Load<ChallengesConfigurations>("ChallengesConfigurations")->GetAllChallenges()) {
        check(entry.MissionConfig->Id);
    }
    for (const OutpostId& id : Assets::Load<OutpostConfigurations>("OutpostConfigurations")->Outposts()) check(id);
}

}  // namespace
}  // namespace game
