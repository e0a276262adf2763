#pragma once
#include <string>

namespace game {

/// What the attribution service issued for this game.
class IAdjustEventsConfiguration {
public:
    virtual ~IAdjustEventsConfiguration() = default;
    virtual std::string AppToken() const = 0;
    virtual std::string ProductEventToken() const = 0;
    virtual std::string ControlGroupEventToken() const = 0;
};

}  // namespace game
