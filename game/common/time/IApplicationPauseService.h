/*
 * Lets other code follow pauses of the application; true means paused.
 */
#pragma once
#include "engine/base/Event.h"

namespace game {
using namespace engine;

class IApplicationPauseService {
public:
    virtual ~IApplicationPauseService() = default;
    virtual Event<bool>& ApplicationPausedChanged() = 0;
};

}  // namespace game
