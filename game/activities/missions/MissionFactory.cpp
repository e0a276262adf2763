/*
 * Builds a mission from its configuration and hands it out once it is prepared. Create gathers the
 * point provider, the entity lifetime manager and the actions in MissionParts and moves them into
 * the mission; Prepare then waits until the mission is ready for the given number of completed
 * stages.
 */
#include "engine/container/Implements.h"
#include "engine/scene/Assets.h"
#include "game/activities/missions/Mission.h"
#include "game/activities/missions/actions/IMissionAction.h"
#include "game/activities/missions/configurations/MissionConfig.h"
#include "game/activities/missions/entities/MissionEntityLifetimeManager.h"
#include "game/activities/missions/stages/IMissionStageFactory.h"
#include "game/common/Binding.h"

namespace game {
namespace {

class MissionFactory final : public Implements<IMissionFactory> {
public:
    MissionFactory(IMissionStageFactory* stageFactory, IMissionEntityFactory* entityFactory,
                   IMissionActionFactory* actionFactory)
        : _stageFactory(stageFactory), _entityFactory(entityFactory), _actionFactory(actionFactory) {}

    Task<std::shared_ptr<IMission>> CreateAndPrepareAsync(GameplayActivityType activityType,
                                                          const MissionConfig& config, int stagesComplete,
                                                          CancellationToken token) override {
        // Not a coroutine itself: Create runs at once, within the call, and just the preparation
        // is asynchronous.
        return Prepare(Create(activityType, config), stagesComplete, token);
    }

private:
    std::shared_ptr<IMission> Create(GameplayActivityType activityType, const MissionConfig& config) {
        MissionParts parts;
        // Comes first, because the lifetime manager and the actions receive a raw pointer to this
        // provider. Moving the shared pointer into the mission with the other parts keeps it alive
        // for them.
        parts.PointProvider = std::make_shared<MissionPointProvider>(&config.Positions);
        parts.EntityLifetimeManager = MakeShared<MissionEntityLifetimeManager>(
            _entityFactory, config.Entity, static_cast<int>(config.Stages.size()), parts.PointProvider.get());
        parts.ActionStorage = std::make_shared<MissionActionStorage>();
        const std::string missionName(Assets::NameOf(&config));
        for (const auto& [id, action] : config.Actions.Actions.Items()) {
            parts.ActionStorage->Add(MissionActionId(id),
                                     _actionFactory->Create(action.get(), parts.PointProvider.get(), missionName));
        }
        return MakeShared<Mission>(activityType, config, _stageFactory, std::move(parts));
    }
    // Takes the mission by value so that the coroutine owns it across the wait. If the preparation
    // throws, the caller gets the error and no mission.
    static Task<std::shared_ptr<IMission>> Prepare(std::shared_ptr<IMission> mission, int stagesComplete,
                                                   CancellationToken token) {
        co_await mission->PrepareAsync(stagesComplete, token);
        co_return mission;
    }

    IMissionStageFactory* _stageFactory;
    IMissionEntityFactory* _entityFactory;
    IMissionActionFactory* _actionFactory;
};

}  // namespace

BINDING(MissionFactory) { builder.BindInterfacesTo<MissionFactory>(); }

}  // namespace game
