#include <gtest/gtest.h>

#include "engine/physics/BoxCollider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/units/UnitUtils.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/skills/ISkillTaskManager.h"
#include "tests/game/units/FightTest.h"

namespace game {
namespace {

/// The hero looks along z. A thug and a student are side by side within his reach.
struct BlowsTest : FightTest {
    void SetUp() override {
        FightTest::SetUp();
        student = Spawn("Student", NpcRole::Neutral);
        Place(*hero, 0, 0);
        Place(*student, -0.35f, 0.95f);
        Place(*thug, 0.4f, 1.05f);
        Step(10);
    }
    static void Place(IUnit& unit, float x, float z) {
        UnitUtils::TeleportTo(&unit, {40 + x, 0, -20 + z}, {1, 0, 0, 0});
    }
    void Strike() const {
        hero->CombatManager()->SkillTaskManager()->HandleEvent("Attack", ButtonState::Tap);
        Step(60);
    }
    bool IsHurt(const IUnit& unit) const { return HealthOf(unit) < unit.State()->HealthLimit().Value(); }

    IUnit* student = nullptr;
};

TEST_F(BlowsTest, HitEnemiesButNotPeopleBesideThem) {
    Strike();
    EXPECT_TRUE(IsHurt(*thug));
    EXPECT_FALSE(IsHurt(*student));
}

TEST_F(BlowsTest, HitPassersByIfThereIsNoOtherTarget) {
    Place(*thug, 1, -6);
    Step(10);
    Strike();
    EXPECT_TRUE(IsHurt(*student)) << "he looks at him";
    EXPECT_FALSE(IsHurt(*thug));
}

TEST_F(BlowsTest, LeadNobodyOffARoof) {
    //  hero    thug
    //  ====    ====  <- gives way under him
    const auto roof = [](float z) {
        SceneObject* object = SceneObject::Create("roof", nullptr, false);
        object->SetLayer(static_cast<int>(Layer::Environment));
        object->GetTransform().SetPosition({40, 9.5f, z});
        object->Add<BoxCollider>()->SetSize({4, 1, 2});
        object->SetActive(true);
        return object;
    };
    SceneObject *near = roof(-20), *far = roof(-16);
    UnitUtils::TeleportTo(hero, {40, 10, -20}, {1, 0, 0, 0});
    UnitUtils::TeleportTo(thug, {40, 10, -16}, {1, 0, 0, 0});
    Step(20);
    far->Destroy();
    Strike();
    EXPECT_GT(hero->Body()->Position().y, 9.5f);
    near->Destroy();
}

}  // namespace
}  // namespace game
