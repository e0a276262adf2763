#pragma once
#include <memory>
#include <string>

#include "engine/loop/Task.h"
#include "game/common/KindRegistry.h"

namespace game {
using namespace engine;

class IMissionActionConfig;
class IMissionPointProvider;

/// Something that a mission changes in the world when it is prepared or cleared. It isn't undone automatically.
class IMissionAction {
public:
    virtual ~IMissionAction() = default;
    virtual Task<> Invoke() = 0;
};

/// What an action needs to know about its mission.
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

/// In each action's source file:
///   static const MissionActions::Kind<ForceExitCarActionConfig, ForceExitCarAction> s_kind;
/// The action's constructor takes the configuration and the context, then services.
using MissionActions = KindRegistry<IMissionActionConfig, IMissionAction, MissionActionContext>;

}  // namespace game
