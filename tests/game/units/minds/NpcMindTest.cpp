#include <gtest/gtest.h>

#include "engine/base/Geometry.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Layers.h"
#include "game/city/crime/CrimeConfigSet.h"
#include "game/city/police/PoliceEntities.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/minds/IUnitAreaRepository.h"
#include "game/units/minds/UnitAgent.h"
#include "game/units/minds/WorldStateUtility.h"
#include "game/units/minds/sensors/ICrimeRepository.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcPlay.h"
#include "game/units/state/IUnitState.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

struct NpcMindTest : WholeGameTest {
    template <class T> static T& The() { return *Query::Game().Resolve<T>(); }
    static std::vector<NpcController*> Bring(std::string_view preset, int count, float radius = 12) {
        const std::size_t before = The<INpcProvider>().ActiveNPC().Items().size();
        NpcPlay::Bring(preset, count, radius);
        Step(2);
        const auto all = The<INpcProvider>().ActiveNPC().Items();
        return {all.begin() + static_cast<std::ptrdiff_t>(before), all.end()};
    }
    /// The yard has some of its own, who would frighten citizens.
    static void SendGangstersAway() {
        const auto all = The<INpcProvider>().ActiveNPC().Items();
        for (NpcController* npc : std::vector<NpcController*>(all.begin(), all.end())) {
            if (npc->Role() == NpcRole::Enemy) The<IUnitFactory>().Return(npc->Unit());
        }
        Step(2);
    }
};

TEST_F(NpcMindTest, AnyoneRemovedFromAFightReleasesHisAttackSlot) {
    IUnit* hero = The<IUnitFactory>().Player();
    const auto gunmen = Bring("Gunman", 3);
    ASSERT_EQ(gunmen.size(), 3u);
    auto& slots = The<INpcAttackersRepository>();
    const int health = hero->State()->Health().Value();
    for (int i = 0; i < 600 && hero->State()->Health().Value() == health; ++i) Step(1);
    EXPECT_LT(hero->State()->Health().Value(), health);
    for (NpcController* gunman : gunmen) {
        EXPECT_TRUE(gunman->Unit()->State()->Attributes()->Has(UnitAttributesUtility::HasAgro));
        The<IUnitFactory>().Return(gunman->Unit());
        EXPECT_EQ(gunman->GetAgent()->CurrentGoal(), nullptr);
        EXPECT_FALSE(gunman->Unit()->State()->Attributes()->Has(UnitAttributesUtility::IsAiming));
    }
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(slots.TryReserveAttackSlot(hero)) << i;
    EXPECT_FALSE(slots.TryReserveAttackSlot(hero));
}

TEST_F(NpcMindTest, AReusedBodyBelongsToItsNewPlace) {
    const auto first = Bring("Gunman", 1, 9);
    ASSERT_EQ(first.size(), 1u);
    auto second = first;
    do {  // until it is reused
        The<IUnitFactory>().Return(second[0]->Unit());
        Step(1);
        second = Bring("Gunman", 1, 15);
        ASSERT_EQ(second.size(), 1u);
    } while (second != first);
    const WorldState& known = second[0]->GetAgent()->Memory().GetWorldState();
    EXPECT_LT(Distance(known.Get(WorldStateUtility::SpawnPosition).V3Value, second[0]->Unit()->Body()->Position()), 1);
}

TEST_F(NpcMindTest, AGunmanGoesRoundCoverHisEnemySeesOver) {
    IUnit* hero = The<IUnitFactory>().Player();
    const auto gunmen = Bring("Gunman", 1, 9);
    ASSERT_EQ(gunmen.size(), 1u);
    const Vector3 feet = hero->Body()->Position();
    Vector3 way = gunmen[0]->Unit()->Body()->Position() - feet;
    way.y = 0;
    constexpr float Height = 1.45f;  // m: it hides the chest, but not the head
    SceneObject* wall = SceneObject::Create("Wall");
    wall->SetLayer(static_cast<int>(Layer::Environment));
    wall->GetTransform().SetPose(feet + 0.8f * Normalized(way) + Vector3{0, Height / 2, 0}, LookRotation(way));
    wall->Add<BoxCollider>()->SetSize({3, Height, 0.2f});
    const int health = hero->State()->Health().Value();
    for (int i = 0; i < 600 && hero->State()->Health().Value() == health; ++i) Step(1);
    EXPECT_LT(hero->State()->Health().Value(), health);
}

TEST_F(NpcMindTest, ARevivedHeroIsSparedUntilHeWalksOff) {
    IUnit* hero = The<IUnitFactory>().Player();
    const auto isAttackedBy = [](const NpcController* thug) {
        Step(60);
        return thug->Unit()->State()->Attributes()->Has(UnitAttributesUtility::HasAgro);
    };
    const auto before = Bring("Thug", 1);
    ASSERT_TRUE(isAttackedBy(before[0]));
    The<INpcTargetsStorage>().Spare(hero);
    EXPECT_FALSE(isAttackedBy(before[0]));
    EXPECT_TRUE(isAttackedBy(Bring("Thug", 1)[0])) << "he has come since";
    UnitUtils::TeleportTo(hero, hero->Body()->Position() + Vector3{7, 0, 0}, {1, 0, 0, 0});
    EXPECT_TRUE(isAttackedBy(before[0]));
}

TEST_F(NpcMindTest, OnlyOfficersSentAfterACriminalHaveMetHim) {
    SendGangstersAway();
    const auto officers = Bring("Officer", 1, 8);
    ASSERT_EQ(officers.size(), 1u);
    auto& stars = The<ICrimeStarsSystem>();
    The<ICrimeStarsCheatService>().SetTotalCrime(The<ICrimeStarsConfigurations>().GetCrimeForStarsAmount(1));
    Step(60);  // before the police send anybody
    EXPECT_TRUE(officers[0]->Unit()->State()->Attributes()->Has(UnitAttributesUtility::HasAgro));
    EXPECT_FALSE(stars.IsCriminalMet()) << "he may be in a car that is stuck in a queue";
    The<IPoliceEntityRegistry>().Register(officers[0]->Unit(), PoliceCategoryId("Default"));
    Step(30);
    EXPECT_TRUE(stars.IsCriminalMet());
    stars.Reset();
}

TEST_F(NpcMindTest, ACitizenRunsWhenHisNeighbourIsHit) {
    SendGangstersAway();
    const auto citizens = Bring("Student", 2, 4);  // close enough to notice it
    ASSERT_EQ(citizens.size(), 2u);
    IUnit* victim = citizens[0]->Unit();
    UnitAgent& witness = *citizens[1]->GetAgent();
    Step(60);
    ASSERT_EQ(witness.CurrentGoal()->Name(), "LiveInCity");
    UnitUtils::TakeDamage(victim, 5);
    Step(60);
    EXPECT_TRUE(witness.Memory().GetWorldState().Is(WorldStateUtility::HasCrimeAround, true));
    ASSERT_NE(witness.CurrentGoal(), nullptr);
    EXPECT_EQ(witness.CurrentGoal()->Name(), "LeaveCrimeScene");
}

TEST_F(NpcMindTest, ACitizenRunsFromAnArmedGangsterEvenWhereCrimesDontCount) {
    auto& crimes = The<ICrimeRepositoryService>();
    crimes.BlockCrimeRegistration("Mission");
    SendGangstersAway();
    const auto citizens = Bring("Student", 1, 4);
    ASSERT_EQ(citizens.size(), 1u);
    UnitAgent& witness = *citizens[0]->GetAgent();
    Step(60);
    ASSERT_EQ(witness.CurrentGoal()->Name(), "LiveInCity");
    ASSERT_EQ(Bring("Gunman", 1, 6).size(), 1u);
    Step(60);
    ASSERT_NE(witness.CurrentGoal(), nullptr);
    EXPECT_EQ(witness.CurrentGoal()->Name(), "LeaveCrimeScene");
    crimes.UnblockCrimeRegistration("Mission");
}

}  // namespace
}  // namespace game
