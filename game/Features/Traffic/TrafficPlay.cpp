// What play scripts ask of the traffic.
#include <algorithm>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "game/Features/DynamicObjects/DynamicObjectGroups.h"
#include "game/Features/SceneGrid/ISceneGrid.h"
#include "game/Features/Traffic/CarState.h"
#include "game/Features/Traffic/ICarAI.h"
#include "game/Features/Traffic/ICarTrafficService.h"
#include "game/Vehicles/IVehicle.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/DynamicObjectsConfig.h"

namespace game {
namespace {

constexpr float LaneTolerance = 0.6f;  // m

/// Cars that drive and that stand in a lane, those at the kerb, and how far the worst is off its lane, in metres.
std::string DescribeTraffic(IObjectResolver& game, std::string_view) {
    int driving = 0, waiting = 0, parked = 0;
    float astray = 0;
    for (ICarAI* car : game.Resolve<ICarTrafficService>()->TrafficCars()) {
        const CarState& state = car->State();
        if (state.IsRoadSide()) {
            ++parked;
            continue;
        }
        ++(state.Velocity() > 1 ? driving : waiting);
        if (!state.HasCurrentRoad() || state.CurrentSignal != SignalType::None) continue;
        const Vector3 way = state.CurrentRoad.GetClosestPointOnLane(state.Position()) - state.Position();
        const Vector3 toEnd = state.CurrentRoadOutput() - state.Position();
        if (Length(Vector2{toEnd.x, toEnd.z}) > 15) astray = std::max(astray, Length(Vector2{way.x, way.z}));
    }
    return "{\"driving\": " + std::to_string(driving) + ", \"waiting\": " + std::to_string(waiting) +
           ", \"parked\": " + std::to_string(parked) + ", \"astray\": " + JsonNumber(astray) +
           ", \"flows\": " + (driving >= 3 ? "true" : "false") + ", \"queues\": " + (waiting > 0 ? "true" : "false") +
           ", \"keepsLanes\": " + (astray < LaneTolerance ? "true" : "false") + "}";
}
/// So many cars from now on; those that are there go first.
Task<> SetTraffic(ScriptArguments arguments) {
    auto* service = Query::Game().Resolve<IDynamicObjectsService>();
    DynamicObjectGroupConfig& config = *service->GetGroupConfig(SceneGridUtility::CarDynamicObjectGroup);
    config.PreferredObjectsAmount = config.MaxObjectsAmount = static_cast<int>(arguments.Number(0));
    service->GetGroup(SceneGridUtility::CarDynamicObjectGroup)->Clear();
    co_return;
}

const Query s_traffic{"traffic", &DescribeTraffic};
const ScriptStep s_setTraffic{"traffic", "AMOUNT", &SetTraffic};

}  // namespace
}  // namespace game
