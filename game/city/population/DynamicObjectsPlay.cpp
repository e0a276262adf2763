#include "game/city/population/PopulationPlay.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/physics/Physics.h"
#include "engine/program/Script.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"
#include "game/camera/PictureUtility.h"
#include "game/city/crowd/StreetPost.h"
#include "game/city/population/DynamicObjectGroups.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/metagame/configuration/data/DynamicObjectsConfig.h"
#include "game/metagame/services/IPerformanceService.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

struct CrowdAnswer {
    DESCRIBED(CrowdAnswer)
    int count = 0, active = 0;
    int near = 0;                    // within 50 m of the hero
    int seen = 0;                    // of those, visible to him without walls in between
    int shown = 0;                   // of those, in the picture
    long nearest = 0, farthest = 0;  // m from the hero
    bool isAround = false;           // whether anybody is near
    int atPosts = 0, strayed = 0;    // people who belong to a place, and are or aren't there
    long farthestStray = 0;          // m
};
DESCRIBE(CrowdAnswer, count, active, near, seen, shown, nearest, farthest, isAround, atPosts, strayed, farthestStray)

bool IsHidden(Vector3 person, Vector3 hero) {
    constexpr Vector3 Eyes{0, 1.6f, 0};
    RayHit hit;
    return Physics::Raycast(hero + Eyes, person - hero, Length(person - hero), MaskOf(Layer::Environment), {&hit, 1},
                            Triggers::Ignore) > 0;
}

void CountPosts(CrowdAnswer& answer) {
    constexpr float Away = 4;  // m
    for (const StreetPost* post : Scene::FindAll<StreetPost>()) {
        if (post->Person() == nullptr) continue;
        const float distance = Distance(post->Person()->Body()->Position(), post->GetTransform().Position());
        ++(distance > Away ? answer.strayed : answer.atPosts);
        answer.farthestStray = std::max(answer.farthestStray, std::lround(distance));
    }
}

std::optional<CrowdAnswer> DescribeCrowd(IObjectResolver& game, std::string_view) {
    constexpr float Near = 50;
    const auto* group = dynamic_cast<NpcDynamicObjectGroup*>(
        game.Resolve<IDynamicObjectsService>()->GetGroup(SceneGridUtility::NpcDynamicObjectGroup));
    const IUnit* hero = game.Resolve<IPlayerProvider>()->Player();
    if (group == nullptr || hero == nullptr) return {};
    int near = 0, seen = 0, shown = 0;
    float nearest = 0, farthest = 0;
    for (const auto& [handle, unit] : group->Npc()) {
        if (handle->State() == DynamicObjectState::Disabled || !unit) continue;
        const float distance = Distance(unit->Body()->Position(), hero->Body()->Position());
        near += distance < Near;
        seen += distance < Near && !IsHidden(unit->Body()->Position(), hero->Body()->Position());
        shown += distance < Near && PictureUtility::IsPersonInPicture(unit->Body()->Position());
        nearest = nearest > 0 ? std::min(nearest, distance) : distance;
        farthest = std::max(farthest, distance);
    }
    CrowdAnswer answer{.count = group->EnabledObjectsCount(),
                       .active = group->ActiveObjectsInActiveArea(),
                       .near = near,
                       .seen = seen,
                       .shown = shown,
                       .nearest = std::lround(nearest),
                       .farthest = std::lround(farthest),
                       .isAround = near > 2};
    CountPosts(answer);
    return answer;
}
/// Keeps this number of people from now on; those already there are removed first. 0: quiet streets.
Task<> SetCrowd(ScriptArguments arguments) {
    const int amount = static_cast<int>(arguments.Number(0));
    KeepAmount(SceneGridUtility::NpcDynamicObjectGroup, amount);
    for (StreetPost* post : Scene::FindAll<StreetPost>()) post->SetIsClosed(amount == 0);
    co_return;
}

const Query s_crowd{"crowd", "how many people are in the streets, and how far away", &DescribeCrowd};
const ScriptStep s_setCrowd{"crowd", "AMOUNT", "sets how many people are in the streets", &SetCrowd};

}  // namespace

void KeepAmount(const DynamicObjectGroupId& group, int amount) {
    static std::map<const DynamicObjectGroupId*, Subscription> s_kept;
    auto* service = Query::Game().Resolve<IDynamicObjectsService>();
    DynamicObjectGroupConfig* config = service->GetGroupConfig(group);
    const auto set = [config, amount] {
        constexpr int Cells = 20;  // with streets, at least
        config->PreferredObjectsAmount = config->MaxObjectsAmount = amount;
        config->MaxObjectsOnCell = std::max(config->MaxObjectsOnCell, amount / Cells);
    };
    set();
    // The population handles each new level first and applies its own numbers, so these are set afterwards.
    auto* performance = Query::Game().Resolve<IPerformanceService>();
    s_kept[&group] =
        performance->OnSettingsUpdated().Subscribe({service, [set](const PerformanceSettingsData&) { set(); }});
    service->GetGroup(group)->Clear();
}

}  // namespace game
