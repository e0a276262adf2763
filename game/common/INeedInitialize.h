#pragma once

namespace game {

/// Second round of initialisation: once the saved game is available, each service is called once, in registration
/// order.
class INeedInitialize {
public:
    virtual ~INeedInitialize() = default;
    virtual void Initialize() = 0;
};

}  // namespace game
