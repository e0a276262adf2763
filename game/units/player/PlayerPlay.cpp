// Lets play scripts control and query the hero.
#include <cmath>
#include <optional>
#include <string>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/program/Script.h"
#include "engine/scene/Scene.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/inventory/IUnitInventoryService.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/player/Hands.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

/// Shortens "KorvexGroundedMovementState" to "Grounded".
std::string ShortState(std::string name) {
    for (std::string_view part : {"Korvex", "MovementState", "State"}) {
        if (std::size_t at = name.find(part); at != std::string::npos) name.erase(at, part.size());
    }
    return name;
}

struct PlayerAnswer {
    DESCRIBED(PlayerAnswer)
    float x = 0, y = 0, z = 0;  // m
    long floor = 0;             // height in whole m
    long speed = 0;             // m/s over ground
    std::string state;          // the movement state
    int health = 0;
    bool active = false;
    std::vector<std::string> attributes;
};
DESCRIBE(PlayerAnswer, x, y, z, floor, speed, state, health, active, attributes)

std::optional<PlayerAnswer> DescribePlayer(IObjectResolver& game, std::string_view) {
    const std::vector<IPlayerProvider*> providers = game.ResolveAll<IPlayerProvider>();
    IUnit* player = providers.empty() ? nullptr : providers.back()->Player();
    if (player == nullptr || !player->IsExist()) return {};
    const Vector3 at = player->Body()->Position();
    const Vector3 velocity = player->Body()->Velocity();
    PlayerAnswer answer{.x = at.x,
                        .y = at.y,
                        .z = at.z,
                        .floor = std::lround(at.y),
                        .speed = std::lround(Length(Vector2(velocity.x, velocity.z))),
                        .state = ShortState(player->Movement()->CurrentMoveTactic().value_or("")),
                        .health = player->State()->Health().Value(),
                        .active = player->IsActive()};
    for (const UnitAttribute& attribute : player->State()->Attributes()->Attributes()) {
        answer.attributes.push_back(std::string(attribute.Name()));
    }
    return answer;
}
const Query s_player{"player", "the hero: place, speed, state, health", &DescribePlayer};

/// Pushes the stick towards the place, relative to the camera, until he is there.
Task<> SteerTo(ScriptArguments arguments) {
    constexpr float Near = 0.3f, LongestWay = 60;  // m, s
    const Vector2 place{arguments.Number(0), arguments.Number(1)};
    const SceneObject* object = Scene::FindByTag("Player");
    if (object == nullptr) throw InvalidOperationError("There is no hero yet");
    const Ref<IUnit> hero = object->Get<IUnit>();
    Hands hands;
    const float end = Clock::Time() + LongestWay;
    bool wasOnFoot = false;
    for (;;) {
        const Vector2 way = place - OnGround(hero->Body()->Position());
        if (Length(way) < Near) break;
        const bool isOnFoot = !hero->State()->InVehicle();
        if (wasOnFoot && !isOnFoot) break;  // a challenge that starts there has put him into its car
        wasOnFoot = isOnFoot;
        if (Clock::Time() > end) throw InvalidOperationError("The hero can't get there");
        hands.Push(way);
        for (std::size_t i = 2; i < arguments.Count(); ++i) hands.Hold(arguments.Text(i), true);
        co_await EndOfFrame{};
    }
}
/// Like in the shop, but free of charge.
Task<> Wear(ScriptArguments arguments) {
    IObjectResolver& game = Query::Game();
    IUnit* hero = game.Resolve<IPlayerProvider>()->Player();
    if (hero == nullptr || hero->UnitInventory() == nullptr) throw InvalidOperationError("There is nobody to dress");
    game.Resolve<IUnitInventoryService>()->EquipItem(*hero->UnitInventory(), CustomizationItemId(arguments.Text(0)));
    co_return;
}
const ScriptStep s_wear{"wear", "CLOTHES", "the hero puts these clothes on", &Wear};
const ScriptStep s_steerTo{"steerTo", "X Z [ACTION]…",
                           "the hero walks straight there with the stick, with these buttons down", &SteerTo};

}  // namespace
}  // namespace game
