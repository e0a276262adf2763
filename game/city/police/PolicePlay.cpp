// What play scripts ask of the police.
#include <algorithm>
#include <limits>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "game/city/police/PoliceEntities.h"
#include "game/city/traffic/CarAIController.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {
namespace {

int Sum(const OrderedMap<PoliceCategoryId, int>& counts) {
    int sum = 0;
    for (const auto& [category, count] : counts.Items()) sum += count;
    return sum;
}

/// Where the last one of them stands that has come.
std::string DescribeLastPolice(IObjectResolver& game, std::string_view) {
    const auto& all = game.Resolve<IPoliceEntityProvider>()->EntitySet();
    if (all.empty()) return "{}";
    const Vector3 at = all.back()->Position();
    return "{\"x\": " + JsonNumber(at.x) + ", \"z\": " + JsonNumber(at.z) + "}";
}
const Query s_lastPolice{"lastPolice", "where the last policeman stands that has come", &DescribeLastPolice};

/// How many of each kind are after the player, and the nearest patrol car that somebody drives.
std::string DescribePolice(IObjectResolver& game, std::string_view) {
    const IPoliceWaveComposition& all = game.Resolve<IPoliceEntityProvider>()->CurrentComposition();
    const IUnit* player = game.Resolve<IPlayerProvider>()->Player();
    const CarAIController* nearest = nullptr;
    float distance = std::numeric_limits<float>::max();
    for (ICarAI* car : game.Resolve<ICarTrafficService>()->TrafficCars()) {
        if (!car->Configuration()->IsPolice() || car->State().IsStolen() ||
            !car->State().CurrentCar->VehicleSeatSystem()->HasDriver()) {
            continue;
        }
        const float way = Distance(car->State().Position(), player->Body()->Position());
        if (way >= distance) continue;
        distance = way;
        nearest = dynamic_cast<const CarAIController*>(car);
    }
    std::string car = "{}";
    if (nearest != nullptr) {
        const CarState& state = const_cast<CarAIController*>(nearest)->State();
        car = "{\"distance\": " + JsonNumber(distance) + ", \"does\": " + JsonText(nearest->StateName()) +
              ", \"kmh\": " + JsonNumber(state.Velocity() * 3.6f) + ", \"x\": " + JsonNumber(state.Position().x) +
              ", \"z\": " + JsonNumber(state.Position().z) + "}";
    }
    const bool isChasing = nearest != nullptr && nearest->StateName() == "PursuedCarState";
    return "{\"stars\": " + std::to_string(game.Resolve<ICrimeStarsSystem>()->CurrentStarsAmount().Value()) +
           ", \"units\": " + std::to_string(Sum(all.Units())) + ", \"cars\": " + std::to_string(Sum(all.Cars())) +
           ", \"blockPosts\": " + std::to_string(Sum(all.BlockPosts())) +
           ", \"helicopters\": " + std::to_string(Sum(all.Helicopters())) +
           ", \"chases\": " + (isChasing ? "true" : "false") + ", \"car\": " + car + "}";
}
const Query s_police{"police", "how many are after the hero, and the nearest patrol car", &DescribePolice};

}  // namespace
}  // namespace game
