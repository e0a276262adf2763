#include "game/units/shooting/aim/ShotPath.h"

#include "engine/physics/Physics.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"
#include "game/units/UnitUtils.h"
#include "game/units/body/IUnitBody.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"
#include "tests/game/units/FightTest.h"

namespace game {

/// A gunman who thinks his way is free goes on shooting from there.
TEST_F(FightTest, WhatKeepsShotsFromTheHero) {
    const IUnit* gunman = Spawn("Gunman", NpcRole::Enemy);
    const Vector3 from = gunman->Body()->Position();
    UnitUtils::TeleportTo(hero, from + Vector3{0, 0, 14}, {1, 0, 0, 0});
    Step(2);
    const auto isBlocked = [&] { return ShotPath::IsBlocked(*gunman, *hero, hero->Body()->AimPoint()); };
    EXPECT_FALSE(isBlocked());
    struct Case {
        const char* Thing;
        float Away;  // m from the gunman
        bool IsBlocked;
    };
    for (const Case& c : {Case{"Lamp", 10, true}, Case{"WoodCrate", 10, false}, Case{"WoodCrate", 3, true}}) {
        SceneObject* thing = Templates::Make(Templates::Load(c.Thing), from + Vector3{0, 0.8f, c.Away}, {1, 0, 0, 0});
        Physics::SyncTransforms();
        EXPECT_EQ(isBlocked(), c.IsBlocked) << c.Thing << " " << c.Away;
        thing->Destroy();
        Step(1);
    }

    // Whoever drives is shot at through his windows, but not through another car.
    const auto park = [](Vector3 place) {
        SceneObject* car = Templates::Make("SaloonCar", nullptr, false);
        car->GetTransform().SetPosition(place);
        car->SetActive(true);
        return car;
    };
    UnitVehicleUtility::SitToVehicle(hero, park(from + Vector3{0, 0, 14})->Get<IVehicle>(), false);
    Step(30);
    ASSERT_TRUE(hero->State()->InVehicle());
    EXPECT_FALSE(isBlocked());
    park(from + Vector3{0, 0, 6});
    Step(30);
    EXPECT_TRUE(isBlocked());
}

}  // namespace game
