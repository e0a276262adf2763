/*
 * Puts the hero and one enemy into the running game and gives tests short ways to spawn, strike
 * and inspect units. SetUp lets the base class start the game first, since the factory and the
 * database come from its container. A strike goes from Hit through Damage, which fills a fresh
 * damage object, to the victim's TakeHit.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/Units/CoreUnit/Attributes/UnitAttribute.h"
#include "game/Units/CoreUnit/Damage/DamageObject.h"
#include "game/Units/CoreUnit/IDamagable.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/Factory/BaseNpcBlueprint.h"
#include "game/Units/Factory/IUnitFactory.h"
#include "game/Units/Factory/NpcInitializeActions.h"
#include "game/Units/IUnitsDatabase.h"
#include "game/Units/NPC/NpcController.h"
#include "tests/game/WholeGameTest.h"

namespace game {

/// The hero, and a thug with 80 points of health, away from everybody else, but near enough to the camera to move in
/// full detail.
struct FightTest : WholeGameTest {
    void SetUp() override {
        WholeGameTest::SetUp();
        hero = Query::Game().Resolve<IUnitFactory>()->Player();
        thug = Spawn("Thug", NpcRole::Enemy);
    }
    // Places units in a row along x, 4 m apart at z = -20: the thug of SetUp gets x = 20, the next
    // unit 24. The role is changed once the unit exists, and 4 frames pass before the caller gets
    // it.
    IUnit* Spawn(const char* preset, NpcRole role) {
        BaseNpcBlueprint blueprint;
        blueprint.SetUnit(*Query::Game().Resolve<IUnitsDatabase>()->Get(UnitId(preset)))
            .SetPositionAndRotation({_nextPlace, 0, -20}, {1, 0, 0, 0})
            .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true))
            .AddAction(std::make_shared<DisableNpcInitializeAction>());
        _nextPlace += 4;
        IUnit* unit = Query::Game().Resolve<IUnitFactory>()->SpawnNpc(blueprint);
        unit->NpcController()->ChangeRole(role);
        Step(4);
        return unit;
    }
    static DamageObject* Damage(float amount, IUnit* by, std::vector<DamageAttribute> kinds) {
        DamageObject* damage = DamageObject::Instantiate();
        damage->data.damage = amount;
        damage->data.Attributes = std::move(kinds);
        damage->TemporaryData().Inflictor = by;
        return damage;
    }
    // The cast to a reference throws std::bad_cast if the victim can't be damaged, so a wrong unit
    // fails the test instead of being passed over.
    static void Hit(IUnit& victim, DamageObject* damage) { dynamic_cast<IDamagable&>(victim).TakeHit(damage); }
    static void Hit(IUnit& victim, float amount, IUnit* by = nullptr, std::vector<DamageAttribute> kinds = {}) {
        Hit(victim, Damage(amount, by, std::move(kinds)));
    }
    static int HealthOf(const IUnit& unit) { return unit.State()->Health().Value(); }
    static bool Has(const IUnit& unit, const UnitAttribute& attribute) {
        return UnitAttributesUtility::HasAttribute(&unit, attribute);
    }

    IUnit* hero = nullptr;
    IUnit* thug = nullptr;

private:
    float _nextPlace = 20;
};

}  // namespace game
