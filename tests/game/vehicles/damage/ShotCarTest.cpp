#include "engine/scene/Templates.h"
#include "game/vehicles/damage/VehicleDestroyableObject.h"
#include "tests/game/units/FightTest.h"

namespace game {
namespace {

// Otherwise the hero's car would blow up half a second after the first flames.
TEST_F(FightTest, OnlyTheHerosBulletsBlowUpACarThatBurns) {
    const auto shoot = [](IUnit* gunman) {
        SceneObject* car = Templates::Make("SaloonCar", nullptr, false);
        car->SetActive(true);
        auto& body = *car->Get<VehicleDestroyableObject>();
        for (int i = 0; i < 8; ++i) body.TakeHit(Damage(30, gunman, {DamageAttributesUtility::Ranged}));
        Step(4);
        const bool isGone = body.IsDestroyed();
        car->Destroy();
        return isGone;
    };
    EXPECT_FALSE(shoot(thug));
    EXPECT_TRUE(shoot(hero));
}

}  // namespace
}  // namespace game
