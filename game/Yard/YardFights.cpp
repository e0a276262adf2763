/*
 * Fills the yard with sparring partners and keeps it filled. Begin places one unit for each table
 * entry and listens for the hero's death. A partner's death leads to Replace, which gives the body
 * back to the factory and calls Spawn for the same entry, while the hero is revived in place of
 * being spawned again.
 */
#include "game/Yard/YardFights.h"

#include <memory>

#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/DeathListener/IDeathHandler.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/UnitUtils.h"
#include "game/Units/Factory/BaseNpcBlueprint.h"
#include "game/Units/Factory/IUnitFactory.h"
#include "game/Units/Factory/NpcInitializeActions.h"
#include "game/Units/IUnitsDatabase.h"
#include "game/Units/NPC/NpcController.h"
#include "game/Yard/YardFighter.h"

namespace game {
namespace {

struct Partner {
    const char* Preset;
    NpcRole Role;
    Vector3 Place;
    float Heading;  // degrees
};
// The index into this table is a partner's identity: Replace carries it along, so a newcomer gets
// the same preset, role and place.
constexpr Partner s_partners[] = {
    {"Thug", NpcRole::Enemy, {4, 0.1f, -2}, 200},
    {"Builder", NpcRole::Neutral, {6.5f, 0.1f, -4}, 250},
    {"Officer", NpcRole::Police, {8, 0.1f, -1}, 230},
};

constexpr float HeroLies = 3, OthersAreAway = 4;  // s

}  // namespace

void YardFights::Begin(IUnit* hero, Vector3 heroPlace) {
    _hero = hero;
    _heroPlace = heroPlace;
    hero->DeathHandler()->OnDead().Add({this, [this] { ReviveHero().Forget(); }});
    for (int place = 0; place < static_cast<int>(std::size(s_partners)); ++place) Spawn(place);
}

void YardFights::Spawn(int place) {
    const Partner& partner = s_partners[place];
    BaseNpcBlueprint blueprint;
    blueprint.SetUnit(*_units->Get(UnitId(partner.Preset)))
        .SetPositionAndRotation(partner.Place, FromEuler({0, partner.Heading, 0}))
        .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true))
        .AddAction(std::make_shared<DisableNpcInitializeAction>());
    IUnit* unit = _unitFactory->SpawnNpc(blueprint);
    // Set on each spawn, since the role comes from the table and not from the preset.
    unit->NpcController()->ChangeRole(partner.Role);
    SceneObject& object = unit->Body()->Transform()->Object();
    // The factory may give back a unit used before, which already has its fighter.
    if (object.Get<YardFighter>() == nullptr) object.Add<YardFighter>();
    auto gone = [this, place](IUnit* dead) { Replace(dead, place).Forget(); };
    // Without this, a reused unit would call Replace once for each life it has had.
    unit->DeathHandler()->OnDeathFinished().Clear();  // from its last life
    unit->DeathHandler()->OnDeathFinished().Add({this, gone});
}

Task<> YardFights::Replace(Ref<IUnit> dead, int place) {
    co_await Seconds{OthersAreAway};
    // The unit may have been destroyed during the wait, which the Ref shows. The place is filled
    // again either way.
    if (dead) _unitFactory->Return(dead.Get());
    Spawn(place);
}

Task<> YardFights::ReviveHero() {
    co_await Seconds{HeroLies};
    _hero->DeathHandler()->Revive(false);
    // Brings him back to the place given to Begin, wherever he fell.
    UnitUtils::TeleportTo(_hero.Get(), _heroPlace, {1, 0, 0, 0});
}

}  // namespace game
