#include "engine/scene/Templates.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/units/UnitUtils.h"
#include "tests/game/units/FightTest.h"

namespace game {
namespace {

struct FallCatcherTest : FightTest {
    void SetUp() override {
        FightTest::SetUp();
        std::vector<bool> active;
        const SceneObject* catcher =
            Templates::Read(R"({"name": "Catcher", "active": false, "layer": "UnitDetector", "components": [
                {"$type": "BoxCollider", "IsTrigger": true, "Size": [900, 10, 900]}, {"$type": "FallCatcher"}]})",
                            "test", active)
                .at(0);
        Query::Game()
            .Resolve<IGameObjectFactory>()
            ->Instantiate(*catcher, {0, -40, 0}, {1, 0, 0, 0}, nullptr, true)
            ->SetActive(true);
    }
};

//  a mission that waits for this enemy's death would never end
TEST_F(FallCatcherTest, WhoeverFallsOutOfTheWorldIsDead) {
    UnitUtils::TeleportToAsync(thug, {400, -20, 400}, {1, 0, 0, 0}).Forget();
    Step(240);
    EXPECT_TRUE(thug->State()->IsDead());
    EXPECT_FALSE(hero->State()->IsDead());
}

}  // namespace
}  // namespace game
