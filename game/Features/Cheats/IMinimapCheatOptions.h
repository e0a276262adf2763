#pragma once

namespace game {

/// How developers want the maps.
class IMinimapCheatOptions {
public:
    virtual ~IMinimapCheatOptions() = default;
    virtual bool IsSmallMap() const = 0;
    virtual float ScrollSpeed() const = 0;
    virtual float ZoomSpeed() const = 0;
};

}  // namespace game
