#include "game/city/police/PoliceSpawners.h"

#include "engine/physics/BoxCollider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"
#include "game/city/police/PoliceCategoryConfig.h"
#include "game/city/police/PoliceEntities.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/minds/WorldStateUtility.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/vehicles/FakeHelicopter.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

struct PoliceSpawnersTest : WholeGameTest {
    template <class T> static T& The() { return *Query::Game().Resolve<T>(); }
    static const PoliceCategoryId Patrol, Armed;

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
const PoliceCategoryId PoliceSpawnersTest::Patrol{"Default"}, PoliceSpawnersTest::Armed{"Armed"};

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

//  [roof]
//  ------ 3 m ---- 6 m
TEST_F(PoliceSpawnersTest, NobodyIsLoweredBesideARoof) {
    PoliceWaveCompositionConfig wanted;
    wanted.unitsConfig[Armed] = 4;
    wanted.helicopters[Armed] = 1;
    The<IPoliceWaveStorage>().SetWaveTargetComposition(wanted);
    const Vector3 place{20, 0, -40};
    IUnit* hero = The<IPlayerProvider>().Player();
    UnitUtils::TeleportTo(hero, place, {1, 0, 0, 0});
    SceneObject* house = SceneObject::Create("House", nullptr, false);
    house->SetLayer(static_cast<int>(Layer::Environment));
    house->GetTransform().SetPosition(place + Vector3{-13, 6, 0});
    house->Add<BoxCollider>()->SetSize({20, 12, 20});
    house->SetActive(true);
    const auto config = std::make_shared<PoliceHelicopterSpawnerConfig>();
    config->unitsLimit = 4;
    const std::shared_ptr<IPoliceSpawner> spawner = The<IPoliceSpawnerFactory>().Create(config);
    spawner->TrySpawnAsync({}).Forget();
    Step(30);
    auto* helicopter = Scene::FindFirst<FakeHelicopter>();
    ASSERT_NE(helicopter, nullptr);
    const auto lowersAt = [&](float aside) {
        for (int i = 0; i < 240; ++i) {
            helicopter->GetTransform().SetPosition(place + Vector3{aside, 22, 0});
            Step(1);
        }
        return helicopter->IsFreeze();
    };
    EXPECT_FALSE(lowersAt(0)) << "it drifts a little before they come down";
    EXPECT_TRUE(lowersAt(3));
}

}  // namespace
}  // namespace game
