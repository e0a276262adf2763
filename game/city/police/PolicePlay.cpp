// Queries about the police for play scripts.
#include <algorithm>
#include <limits>
#include <optional>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "game/city/police/PoliceEntities.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/city/traffic/driving/CarAIController.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {
namespace {

struct PlaceAnswer {
    DESCRIBED(PlaceAnswer)
    float x = 0, z = 0;  // m
};
DESCRIBE(PlaceAnswer, x, z)

struct PatrolAnswer {
    DESCRIBED(PatrolAnswer)
    float distance = 0;  // m from the hero
    std::string does;
    float kmh = 0;
    float x = 0, z = 0;        // m
    std::string officersStay;  // why they don't get out
};
DESCRIBE(PatrolAnswer, distance, does, kmh, x, z, officersStay)

struct PoliceAnswer {
    DESCRIBED(PoliceAnswer)
    int stars = 0, units = 0, onRopes = 0, cars = 0, blockPosts = 0, helicopters = 0;
    int officers = 0;  // all in play, on foot and in cars
    bool met = false;  // an officer has come close to him
    bool chases = false;
    std::optional<PatrolAnswer> car;  // the nearest one with a driver
};
DESCRIBE(PoliceAnswer, stars, units, onRopes, cars, blockPosts, helicopters, officers, met, chases, car)

int Sum(const OrderedMap<PoliceCategoryId, int>& counts) {
    int sum = 0;
    for (const auto& [category, count] : counts.Items()) sum += count;
    return sum;
}

/// The place of the last policeman to arrive.
std::optional<PlaceAnswer> DescribeLastPolice(IObjectResolver& game, std::string_view) {
    const auto& all = game.Resolve<IPoliceEntityProvider>()->EntitySet();
    if (all.empty()) return {};
    const Vector3 at = all.back()->Position();
    return PlaceAnswer{at.x, at.z};
}
const Query s_lastPolice{"lastPolice", "where the latest policeman is", &DescribeLastPolice};

std::string WhyOfficersStay(const IPoliceEntityProvider& police, const ICarAI* car) {
    for (const auto& each : police.EntitySet()) {
        if (const char* reason = each->OfficersStayFor(car)) return reason;
    }
    return "not sent after the hero";
}

/// How many of each kind are after the player, and the nearest patrol car with a driver.
PoliceAnswer DescribePolice(IObjectResolver& game, std::string_view) {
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
    const auto& people = game.Resolve<INpcProvider>()->ActiveNPC().Items();
    const auto onRopes =
        std::ranges::count_if(people, [](const auto* npc) { return npc->Unit()->State()->IsOnRope(); });
    const auto officers = std::ranges::count_if(people, [](const auto* npc) { return npc->Role() == NpcRole::Police; });
    PoliceAnswer answer{.stars = game.Resolve<ICrimeStarsSystem>()->CurrentStarsAmount().Value(),
                        .units = Sum(all.Units()),
                        .onRopes = static_cast<int>(onRopes),
                        .cars = Sum(all.Cars()),
                        .blockPosts = Sum(all.BlockPosts()),
                        .helicopters = Sum(all.Helicopters()),
                        .officers = static_cast<int>(officers),
                        .met = game.Resolve<ICrimeStarsSystem>()->IsCriminalMet()};
    if (nearest != nullptr) {
        const CarState& state = nearest->State();
        const std::string does = nearest->StateName();
        answer.chases = does == "PursuedCarState";
        answer.car = {distance,
                      does,
                      state.Velocity() * 3.6f,
                      state.Position().x,
                      state.Position().z,
                      WhyOfficersStay(*game.Resolve<IPoliceEntityProvider>(), nearest)};
    }
    return answer;
}
const Query s_police{"police", "how many are after the hero, and the nearest patrol car", &DescribePolice};

}  // namespace
}  // namespace game
