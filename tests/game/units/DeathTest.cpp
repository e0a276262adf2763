/*
 * Checks how a unit dies and comes back, and how a victim remembers who hurt it. The death tests
 * put the unit into the Dying state by its attributes, call the death handler, and compare the
 * signals on the bus and the finished callbacks with the unit's state. The memory test feeds blows
 * straight into a DamagableMemory without hitting a unit.
 */
#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "engine/scene/Layers.h"
#include "game/metagame/storage/GameSignalBus.h"
#include "game/units/DamagableMemory.h"
#include "game/units/UnitDeathSignal.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLocalBlackboard.h"
#include "tests/game/units/TestUnit.h"

namespace game {
namespace {

using Known = UnitAttributesUtility;

struct DeathTest : testing::Test {
    void SetUp() override {
        signals.Subscribe<UnitDeathSignal>({&signals, [this](const UnitDeathSignal&) { ++deaths; }});
    }
    void TearDown() override { FrameLoop::Reset(); }
    static void Step(float seconds) {
        for (float time = 0; time < seconds; time += 0.05f) FrameLoop::Step(0.05f);
    }

    // Declared before the bus, which holds its address, so it is also destroyed after it.
    MessageInfo<UnitDeathSignal> channel;
    SignalBus signals{{&channel}, nullptr};
    int deaths = 0;
};

TEST_F(DeathTest, OnlyADyingPersonDiesAndOnlyOnce) {
    Unit* unit = MakeTestUnit(true, &signals);
    unit->Object().SetActive(true);
    IDeathHandler& death = *unit->DeathHandler();
    int finished = 0;
    death.OnDeathFinished().Add({unit, [&finished](IUnit*) { ++finished; }});
    // The unit isn't dying yet, so neither call has an effect: no signal is sent, and Revive
    // doesn't activate the unit.
    death.RequestDeath("");
    death.Revive(true);
    EXPECT_FALSE(unit->IsActive());
    EXPECT_EQ(deaths, 0);

    // Crouch is added so that the end of the test can show that reviving also makes the unit stand
    // up.
    unit->State()->Attributes()->TryApply(std::array{Known::Dying, Known::Crouch});
    death.RequestDeath("fell");
    // The unit is already dead, so this second death must add neither a signal nor a callback.
    death.Death("again");
    EXPECT_EQ(deaths, 1);
    EXPECT_EQ(finished, 1) << "the hero's death is over at once";
    EXPECT_TRUE(unit->State()->IsDead());
    EXPECT_EQ(unit->Health()->CurrentHp(), 0);
    EXPECT_EQ(unit->Object().Layer(), static_cast<int>(Layer::SkillUsing)) << "others pass through him";

    // Reviving undoes the death: health returns to 100 and the layer to Unit, and the unit is
    // invulnerable for now.
    death.Revive(false);
    EXPECT_TRUE(unit->IsActive());
    EXPECT_EQ(unit->Health()->CurrentHp(), 100);
    EXPECT_EQ(unit->Object().Layer(), static_cast<int>(Layer::Unit));
    EXPECT_TRUE(unit->State()->Attributes()->Has(Known::Invulnerable));
    EXPECT_FALSE(unit->State()->IsDead() || unit->State()->IsSitting());
}

TEST_F(DeathTest, AnNpcVanishesAfterwardsUnlessItIsRevived) {
    Unit* unit = MakeTestUnit(false, &signals);
    unit->Object().SetActive(true);
    // Switched on first, so that finding it off later is the work of the death.
    unit->NpcController()->SetEnableAI(true);
    int finished = 0;
    unit->DeathHandler()->OnDeathFinished().Add({unit, [&finished](IUnit*) { ++finished; }});
    // With Invisible set as well, the NPC is gone and its death finished as soon as Death returns,
    // without a frame in between.
    unit->State()->Attributes()->TryApply(std::array{Known::Dying, Known::Invisible});
    unit->DeathHandler()->Death("");
    EXPECT_FALSE(unit->NpcController()->EnableAI());
    EXPECT_FALSE(unit->Object().IsActive());
    EXPECT_EQ(finished, 1);
}

TEST_F(DeathTest, TheMemoryKnowsTheMainAttacker) {
    Unit* hero = MakeTestUnit(true);
    Unit* thug = MakeTestUnit(false);
    thug->NpcController()->ChangeRole(NpcRole::Enemy);
    Unit* other = MakeTestUnit(false);
    other->NpcController()->ChangeRole(NpcRole::Enemy);
    DamagableMemory memory(100);
    // The blow is recycled right after it is registered, yet LastReceivedDamage must still give
    // its damage afterwards.
    auto hit = [&memory](IUnit* by, float damage) {
        DamageObject* blow = DamageObject::Instantiate();
        blow->data.damage = damage;
        blow->TemporaryData().Inflictor = by;
        memory.RegisterDamage(*blow);
        blow->Recycle();
    };
    EXPECT_FALSE(memory.IsPlayerAttacker());
    hit(hero, 30);
    EXPECT_TRUE(memory.IsPlayerAttacker());
    // The hero has dealt 30 and the others 60; exactly half is still enough.
    hit(thug, 60);
    EXPECT_TRUE(memory.IsPlayerAttacker()) << "half as much as all others";
    // This unit never struck, but it has the same Enemy role as the thug who did.
    EXPECT_TRUE(memory.IsAttackedBy(other)) << "one of its side";
    // Damage without an attacker counts among the others: they now have 61, half of that is 30.5,
    // and the hero's 30 falls short.
    hit(nullptr, 1);
    EXPECT_FALSE(memory.IsPlayerAttacker());
    EXPECT_EQ(memory.LastReceivedDamage()->data.damage, 1);
    memory.Reset();
    EXPECT_EQ(memory.LastReceivedDamage(), nullptr);
    EXPECT_FALSE(memory.IsAttackedBy(thug));
}

}  // namespace
}  // namespace game
