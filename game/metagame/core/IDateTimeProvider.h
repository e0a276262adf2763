#pragma once
#include "engine/base/DateTime.h"

namespace game {
using namespace engine;

/// The clock for everything that is due at a certain hour, even while the game is closed.
class IDateTimeProvider {
public:
    virtual ~IDateTimeProvider() = default;
    virtual DateTime UtcNow() const = 0;
};

}  // namespace game
