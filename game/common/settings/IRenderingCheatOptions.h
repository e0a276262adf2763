#pragma once
#include "engine/base/Event.h"

namespace game {
using namespace engine;

/// Whether developers want buildings and props to be shown.
class IRenderingCheatOptions {
public:
    virtual ~IRenderingCheatOptions() = default;
    virtual Event<bool>& SetBuildingRenderingState() = 0;
    virtual Event<bool>& SetPropsRenderingState() = 0;
};

}  // namespace game
