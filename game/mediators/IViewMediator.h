#pragma once

namespace game {

/// Connects one window to the services.
class IViewMediator {
public:
    virtual ~IViewMediator() = default;
    virtual void Enable() = 0;   // it is being shown
    virtual void Disable() = 0;  // it is being hidden
};

}  // namespace game
