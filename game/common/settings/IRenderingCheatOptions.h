#pragma once
#include "engine/base/Event.h"

namespace game {
using namespace engine;

/// Whether developers want to see houses and props.
class IRenderingCheatOptions {
public:
    virtual ~IRenderingCheatOptions() = default;
    virtual Event<bool>& SetBuildingRenderingState() = 0;
    virtual Event<bool>& SetPropsRenderingState() = 0;
};

}  // namespace game
