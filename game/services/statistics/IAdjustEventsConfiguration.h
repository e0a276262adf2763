#pragma once
#include <string>

namespace game {

/// The ids that the attribution service issued for this game.
class IAdjustEventsConfiguration {
public:
    virtual ~IAdjustEventsConfiguration() = default;
    virtual std::string AppToken() const = 0;
    virtual std::string ProductEventToken() const = 0;
    virtual std::string ControlGroupEventToken() const = 0;
};

}  // namespace game
