#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/MeleeAttacksListener.h"
#include "game/units/animator/hitboxes/HitBoxConfigSet.h"
#include "game/units/animator/hitboxes/UnitHitbox.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "tests/game/units/FightTest.h"

namespace game {
namespace {

TEST_F(FightTest, APartOfTheBodyIsHit) {
    auto part = [this](HumanBone bone) { return thug->Animator()->GetBone(bone)->Object().Get<UnitHitbox>(); };
    ASSERT_NE(part(HumanBone::Head), nullptr);
    EXPECT_EQ(part(HumanBone::Head)->Unit(), thug);
    part(HumanBone::Head)->TakeHit(Damage(10, hero, {}));
    Step(1);
    EXPECT_EQ(HealthOf(*thug), 55) << "the head hurts more";

    auto blast = [&](float force, IUnit* by) {
        DamageObject* damage = Damage(1, by, {DamageAttributesUtility::Ranged, DamageAttributesUtility::Explosion});
        damage->TemporaryData().ImpactData = ImpactData{{0, 0, force}, {}, {0, 0, 1}};
        part(HumanBone::Hips)->TakeHit(damage);
        return thug->Animator()->Ragdoll()->IsRagdolled();
    };
    EXPECT_FALSE(blast(10000, hero));
    EXPECT_FALSE(blast(10001, thug)) << "his own";
    EXPECT_TRUE(blast(10001, hero));
}

TEST_F(FightTest, FistsReportWhatTheyTouch) {
    SceneObject& skin = hero->Animator()->SkinTransform()->Object();
    auto* fists = skin.Add<MeleeAttacksListener>();
    Step(2);
    std::vector<IDamagable*> touched;
    fists->OnTriggerDamagable().Add({fists, [&touched](IDamagable* one) { touched.push_back(one); }});
    thug->Body()->Transform()->SetPosition(hero->Body()->Position() + hero->Body()->Forward() * 0.8f);
    auto strike = [this] {
        hero->Animator()->SetTrigger("Attack", 0);  // its clip has no events for fists
        Step(40);
    };
    strike();
    EXPECT_TRUE(touched.empty()) << "they are off, and his own body never counts";
    hero->Animator()->AnimatorEvent("enableLHand");
    strike();
    ASSERT_FALSE(touched.empty());
    for (IDamagable* one : touched) {
        auto* part = dynamic_cast<UnitHitbox*>(one);
        EXPECT_EQ(part == nullptr ? dynamic_cast<IUnit*>(one) : part->Unit(), thug);
    }
    hero->Animator()->AnimatorEvent("disableAttackColliders");
    touched.clear();
    strike();
    EXPECT_TRUE(touched.empty());
}

TEST(HitboxTest, KnowsTheSideOfAHit) {
    struct Case {
        float Angle;
        HitSide Side;
    };
    for (const Case& c :
         {Case{0, HitSide::Front}, Case{45, HitSide::Right}, Case{135, HitSide::Right}, Case{-45, HitSide::Left},
          Case{-135, HitSide::Left}, Case{180, HitSide::Back}, Case{-180, HitSide::Back}}) {
        EXPECT_EQ(HitboxAnimationConfig::AngleToHitSide(c.Angle), c.Side) << c.Angle;
    }
    HitboxAnimationConfig config;
    config.sideBaseAnimationSet[HitSide::Default] = {{2}};
    EXPECT_EQ(config.TryGetDeathId({0, 0, 1}, {1, 0, 0}), 2);
    config.sideBaseAnimationSet[HitSide::Front] = {{5}};
    EXPECT_EQ(config.TryGetDeathId({0, 0, 1}, {0, 0, -1}), 5);
    EXPECT_EQ(config.TryGetDeathId({0, 0, 1}, {1, 0, 0}), std::nullopt) << "the left has none of its own";
}

}  // namespace
}  // namespace game
