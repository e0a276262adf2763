#pragma once
#include "engine/base/Event.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

class ISceneService {
public:
    virtual ~ISceneService() = default;
    virtual Event<const SceneId&>& OnSceneChanged() = 0;
    virtual bool IsNeedReload() const = 0;
    virtual const SceneId& CurrentSceneId() const = 0;  // missing before the first scene was loaded
    virtual SceneId CurrentMissionSceneId() const = 0;  // where the next mission takes place
};

}  // namespace game
