/*
 * Sets up a fight inside the whole running game and gives tests short ways to spawn units, deal
 * damage and read the result. SetUp starts the game first and then takes the player's unit and
 * spawns a thug through the game's own factory. Damage builds a blow and Hit delivers it, after
 * which HealthOf and Has read the victim's state.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/units/IDamagable.h"
#include "game/units/IUnit.h"
#include "game/units/IUnitsDatabase.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"
#include "game/units/npc/NpcController.h"
#include "game/units/state/IUnitState.h"
#include "tests/game/WholeGameTest.h"

namespace game {

/// The hero, and a thug with 80 points of health, away from everyone else, but close enough to the camera to move in
/// full detail.
struct FightTest : WholeGameTest {
    void SetUp() override {
        // Must come first: the queries below need the game that the base class sets up.
        WholeGameTest::SetUp();
        hero = Query::Game().Resolve<IUnitFactory>()->Player();
        thug = Spawn("Thug", NpcRole::Enemy);
    }
    IUnit* Spawn(const char* preset, NpcRole role) {
        BaseNpcBlueprint blueprint;
        blueprint.SetUnit(*Query::Game().Resolve<IUnitsDatabase>()->Get(UnitId(preset)))
            .SetPositionAndRotation({_nextPlace, 0, -20}, {1, 0, 0, 0})
            .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true))
            .AddAction(std::make_shared<DisableNpcInitializeAction>());
        // Moves the next unit 4 further along x, so units stand at 20, 24, 28 and so on and don't
        // overlap.
        _nextPlace += 4;
        IUnit* unit = Query::Game().Resolve<IUnitFactory>()->SpawnNpc(blueprint);
        unit->NpcController()->ChangeRole(role);
        // Lets the game run on after the change of role, so the caller gets a unit that has
        // already lived with it.
        Step(4);
        return unit;
    }
    // Takes the object from DamageObject's own Instantiate; the attacker goes into its temporary
    // data and may be null.
    static DamageObject* Damage(float amount, IUnit* by, std::vector<DamageAttribute> kinds) {
        DamageObject* damage = DamageObject::Instantiate();
        damage->data.damage = amount;
        damage->data.Attributes = std::move(kinds);
        damage->TemporaryData().Inflictor = by;
        return damage;
    }
    // The cast to a reference throws std::bad_cast if the unit can't take damage, so a wrong
    // victim fails loudly.
    static void Hit(IUnit& victim, DamageObject* damage) { dynamic_cast<IDamagable&>(victim).TakeHit(damage); }
    // Without further arguments the blow has no attacker and no attributes.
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
