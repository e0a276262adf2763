#pragma once

namespace game {

/// Switches for testers.
class IAdCheats {
public:
    virtual ~IAdCheats() = default;
    virtual bool IsAdDisabled() const = 0;
    virtual void SetIsAdDisabled(bool value) = 0;
    virtual bool ShowThrottle() const = 0;  // the overlay shows how long until the next ad may come
    virtual void SetShowThrottle(bool value) = 0;
};

}  // namespace game
