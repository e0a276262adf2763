#pragma once
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

/// Asks for a rating once in the game's life, when it is time.
class IRateUsService {
public:
    virtual ~IRateUsService() = default;
    virtual Task<bool> TryShowRateUs() = 0;  // false: it was not time
};

}  // namespace game
