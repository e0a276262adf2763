/*
 * Keeps a yard fight going by spawning partners and bringing the dead back after a pause. OnStart
 * launches Begin, which waits for an active hero, notes his place, subscribes to his death and
 * spawns each partner. Spawn ties the end of a partner's death to Replace, which returns the unit
 * to the factory and calls Spawn again with the same index, so the cycle repeats. That index picks
 * the entry in both Partners and _names. Construct has to come before OnStart, which does nothing
 * without a unit factory.
 */
#include "game/yard/YardFights.h"

#include <memory>

#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/ui/nicknames/INicknameObject.h"
#include "game/units/IUnit.h"
#include "game/units/IUnitsDatabase.h"
#include "game/units/UnitUtils.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE(YardPartner, Preset, Name, Role, Place, Heading)
DESCRIBE(YardFights, Partners)

namespace {

// The two waits start at different stages: the hero's at OnDead, a partner's at OnDeathFinished.
constexpr float HeroLies = 3, OthersAreAway = 4;  // s

}  // namespace

void YardFights::Construct(IUnitFactory* unitFactory, IUnitsDatabase* units, IPlayerProvider* playerProvider,
                           IGlobalActivitiesProvider* activities, INicknameObjectFactory* nicknameFactory,
                           INicknameObjectStorage* nicknames) {
    _activities = activities;
    _nicknameFactory = nicknameFactory;
    _nicknames = nicknames;
    _unitFactory = unitFactory;
    _units = units;
    _playerProvider = playerProvider;
}
void YardFights::OnStart() {
    if (_unitFactory != nullptr) Begin().Forget();
}
void YardFights::OnDestroyed() {
    for (const auto& name : _names) {
        // A slot is null if its partner has not been spawned. Before the first Spawn the list is
        // empty, so _nicknames is not touched when the scene runs without its services.
        if (name != nullptr) _nicknames->Remove(name);
    }
}

Task<> YardFights::Begin() {
    const Ref<IUnit> hero = co_await _playerProvider->GetPlayerAsync({});
    while (!hero->IsActive()) co_await NextUpdate{};
    // Read once he is active, and used for each later revival, wherever he dies.
    _heroPlace = hero->Body()->Position();
    hero->DeathHandler()->OnDead().Add({this, [this] { ReviveHero().Forget(); }});
    for (std::size_t i = 0; i < Partners.size(); ++i) Spawn(i);
}

void YardFights::Spawn(std::size_t partner) {
    const YardPartner& wanted = Partners[partner];
    BaseNpcBlueprint blueprint;
    blueprint.SetUnit(*_units->Get(UnitId(wanted.Preset)))
        .OverrideAgentAiId(AgentBehaviourId("SparringPartner"))
        .OverrideWeaponId(WeaponId())
        .SetPositionAndRotation(wanted.Place, FromEuler({0, wanted.Heading, 0}))
        .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true))
        .AddAction(std::make_shared<EnableNpcInitializeAction>(false));
    IUnit* unit = _unitFactory->SpawnNpc(blueprint);
    unit->NpcController()->ChangeRole(wanted.Role);
    // Makes the slots on the first call and changes nothing on later ones. A slot that is already
    // filled holds the name of the partner's previous life, which is removed before the new one is
    // added.
    _names.resize(Partners.size());
    if (_names[partner] != nullptr) _nicknames->Remove(_names[partner]);
    _names[partner] = _nicknameFactory->Create(unit, wanted.Name);
    _nicknames->Add(_names[partner]);
    // Has to stand before Add, or it would drop the new handler too. If the factory hands out a
    // unit again with its old handler, one death would start Replace twice and spawn two partners.
    unit->DeathHandler()->OnDeathFinished().Clear();  // from its previous life
    unit->DeathHandler()->OnDeathFinished().Add(
        {this, [this, partner](IUnit* dead) { Replace(dead, partner).Forget(); }});
}

Task<> YardFights::Replace(Ref<IUnit> dead, std::size_t partner) {
    co_await Seconds{OthersAreAway};
    // The unit may have gone during the wait, hence the test. The partner is spawned again either
    // way.
    if (dead) _unitFactory->Return(dead.Get());
    Spawn(partner);
}

Task<> YardFights::ReviveHero() {
    co_await Seconds{HeroLies};
    IUnit* hero = _playerProvider->Player();
    if (hero == nullptr || !hero->State()->IsDead()) co_return;                // something else has revived him
    // If it is not known whether a challenge is running, that counts as no, and he is revived.
    if (_activities->IsChallengeRunning().Value().value_or(false)) co_return;  // or the challenge asks him how to go on
    hero->DeathHandler()->Revive(false);
    UnitUtils::TeleportTo(hero, _heroPlace, {1, 0, 0, 0});
}

}  // namespace game
