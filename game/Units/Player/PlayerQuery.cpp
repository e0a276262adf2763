#include <cmath>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "game/Units/CoreUnit/Attributes/IUnitAttributesState.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Movement/IUnitMovement.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/Player/IPlayerProvider.h"

namespace game {
namespace {

/// "KorvexGroundedMovementState" is "Grounded" for whoever asks.
std::string ShortState(std::string name) {
    for (std::string_view part : {"Korvex", "MovementState", "State"}) {
        if (std::size_t at = name.find(part); at != std::string::npos) name.erase(at, part.size());
    }
    return name;
}

/// Lengths in metres, the speed over ground in whole m/s.
std::string DescribePlayer(IObjectResolver& game, std::string_view) {
    const std::vector<IPlayerProvider*> providers = game.ResolveAll<IPlayerProvider>();
    IUnit* player = providers.empty() ? nullptr : providers.back()->Player();
    if (player == nullptr || !player->IsExist()) return "{}";
    const Vector3 at = player->Body()->Position();
    const Vector3 velocity = player->Body()->Velocity();
    std::string attributes;
    for (const UnitAttribute& attribute : player->State()->Attributes()->Attributes()) {
        attributes += (attributes.empty() ? "" : ", ") + JsonText(attribute.Name());
    }
    return "{\"x\": " + JsonNumber(at.x) + ", \"y\": " + JsonNumber(at.y) + ", \"z\": " + JsonNumber(at.z) +
           ", \"speed\": " + std::to_string(std::lround(Length(Vector2(velocity.x, velocity.z)))) +
           ", \"state\": " + JsonText(ShortState(player->Movement()->CurrentMoveTactic().value_or(""))) +
           ", \"health\": " + std::to_string(player->State()->Health().Value()) +
           ", \"active\": " + (player->IsActive() ? "true" : "false") + ", \"attributes\": [" + attributes + "]}";
}
const Query s_player{"player", &DescribePlayer};

}  // namespace
}  // namespace game
