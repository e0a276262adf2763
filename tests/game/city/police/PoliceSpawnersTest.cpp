#include "game/city/police/PoliceSpawners.h"

#include "game/city/police/PoliceCategoryConfig.h"
#include "game/city/police/PoliceEntities.h"
#include "game/units/IUnit.h"
#include "game/units/minds/WorldStateUtility.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/IPlayerProvider.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

struct PoliceSpawnersTest : WholeGameTest {
    template <class T> static T& The() { return *Query::Game().Resolve<T>(); }
    static const PoliceCategoryId Patrol;

    /// All officers arriving on foot in one attempt.
    static int Bring(int limit) {
        auto config = std::make_shared<PoliceUnitSpawnerConfig>();
        config->npcSpawnLimit = limit;
        const std::shared_ptr<IPoliceSpawner> spawner = The<IPoliceSpawnerFactory>().Create(config);
        spawner->TrySpawnAsync({}).Forget();
        const int* units = The<IPoliceEntityProvider>().CurrentComposition().Units().Find(Patrol);
        return units == nullptr ? 0 : *units;
    }
};
const PoliceCategoryId PoliceSpawnersTest::Patrol{"Default"};

TEST_F(PoliceSpawnersTest, LeaveRoomForOfficersInCars) {
    PoliceWaveCompositionConfig wanted;
    wanted.unitsConfig[Patrol] = 3;
    wanted.carsConfig[Patrol] = 1;
    The<IPoliceWaveStorage>().SetWaveTargetComposition(wanted);
    EXPECT_EQ(Bring(3), 2);
    EXPECT_EQ(Bring(3), 2);
}

TEST_F(PoliceSpawnersTest, LoseOnlyOfficersWhoCannotBeMade) {
    PoliceWaveCompositionConfig wanted;
    wanted.unitsConfig[Patrol] = 3;
    The<IPoliceWaveStorage>().SetWaveTargetComposition(wanted);
    auto& kinds = The<PoliceCategoryConfig>().UnitSet[Patrol];
    const auto whole = kinds;
    kinds.front().SetSkin = true;
    kinds.front().SkinId = SkinId("NobodysSkin");
    EXPECT_EQ(Bring(3), 0);
    kinds.push_back(whole.front());  // one of the two works
    int officers = 0;
    for (int i = 0; i < 20 && officers < 3; ++i) officers = Bring(3);
    EXPECT_EQ(officers, 3);
    kinds = whole;
}

}  // namespace
}  // namespace game
