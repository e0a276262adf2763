#include <algorithm>
#include <cmath>

#include "engine/base/Geometry.h"

#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "game/city/population/DynamicObjectGroups.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/metagame/configuration/data/DynamicObjectsConfig.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

/// How many people the city's crowd has, and how far from the hero they are, in metres.
std::string DescribeCrowd(IObjectResolver& game, std::string_view) {
    constexpr float Near = 50;
    const auto* group = dynamic_cast<NpcDynamicObjectGroup*>(
        game.Resolve<IDynamicObjectsService>()->GetGroup(SceneGridUtility::NpcDynamicObjectGroup));
    const IUnit* hero = game.Resolve<IPlayerProvider>()->Player();
    if (group == nullptr || hero == nullptr) return "{}";
    int near = 0;
    float nearest = 0, farthest = 0;
    for (const auto& [handle, unit] : group->Npc()) {
        if (handle->State() == DynamicObjectState::Disabled || !unit) continue;
        const float distance = Distance(unit->Body()->Position(), hero->Body()->Position());
        near += distance < Near;
        nearest = nearest > 0 ? std::min(nearest, distance) : distance;
        farthest = std::max(farthest, distance);
    }
    return "{\"count\": " + std::to_string(group->EnabledObjectsCount()) +
           ", \"active\": " + std::to_string(group->ActiveObjectsInActiveArea()) +
           ", \"near\": " + std::to_string(near) + ", \"nearest\": " + std::to_string(std::lround(nearest)) +
           ", \"farthest\": " + std::to_string(std::lround(farthest)) + "}";
}
/// So many people from now on; those who are there go first. None: quiet streets.
Task<> SetCrowd(ScriptArguments arguments) {
    auto* service = Query::Game().Resolve<IDynamicObjectsService>();
    DynamicObjectGroupConfig& config = *service->GetGroupConfig(SceneGridUtility::NpcDynamicObjectGroup);
    config.PreferredObjectsAmount = config.MaxObjectsAmount = static_cast<int>(arguments.Number(0));
    service->GetGroup(SceneGridUtility::NpcDynamicObjectGroup)->Clear();
    co_return;
}

const Query s_crowd{"crowd", "how many people are in the streets, and how far away", &DescribeCrowd};
const ScriptStep s_setCrowd{"crowd", "AMOUNT", "so many people in the streets from now on", &SetCrowd};

}  // namespace
}  // namespace game
