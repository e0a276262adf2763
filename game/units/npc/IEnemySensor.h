#pragma once

namespace game {

class IUnit;

/// Knows whom an NPC considers its enemy.
class IEnemySensor {
public:
    virtual ~IEnemySensor() = default;
    virtual IUnit* Enemy() const = 0;  // nullptr: nobody
};

}  // namespace game
