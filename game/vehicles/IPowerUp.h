#pragma once

namespace game {

class CarController;

/// Makes a car faster for a while.
class IPowerUp {
public:
    virtual ~IPowerUp() = default;
    virtual void Activate(CarController* car) = 0;
    virtual bool Completed() const = 0;
};

}  // namespace game
