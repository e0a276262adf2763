#pragma once
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

/// Asks for a rating only once, when the time is right.
class IRateUsService {
public:
    virtual ~IRateUsService() = default;
    virtual Task<bool> TryShowRateUs() = 0;  // false: too early
};

}  // namespace game
