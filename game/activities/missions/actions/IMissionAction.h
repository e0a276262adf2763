#pragma once
#include <memory>
#include <string>

#include "engine/loop/Task.h"
#include "game/common/KindRegistry.h"

namespace game {
using namespace engine;

class IMissionActionConfig;
class IMissionPointProvider;

/// Something that a mission switches in the world when it is prepared or cleared. Nobody undoes it by itself.
class IMissionAction {
public:
    virtual ~IMissionAction() = default;
    virtual Task<> Invoke() = 0;
};

/// What an action knows of its mission.
struct MissionActionContext {
    IMissionPointProvider* PointProvider = nullptr;
    std::string MissionName;
};

class IMissionActionFactory {
public:
    virtual ~IMissionActionFactory() = default;
    virtual std::shared_ptr<IMissionAction> Create(const IMissionActionConfig* missionConfig,
                                                   IMissionPointProvider* pointProvider, std::string missionName) = 0;
};

/// Beside each action's source:
///   static const MissionActions::Kind<ForceExitCarActionConfig, ForceExitCarAction> s_kind;
/// Its constructor takes the configuration and the context, then services.
using MissionActions = KindRegistry<IMissionActionConfig, IMissionAction, MissionActionContext>;

}  // namespace game
