#pragma once

namespace game {

/// The second wave: called once for each service when the saved game is there, in registration order.
class INeedInitialize {
public:
    virtual ~INeedInitialize() = default;
    virtual void Initialize() = 0;
};

}  // namespace game
