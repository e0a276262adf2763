#pragma once

namespace game {

class IUnit;

/// On an NPC: whom it takes for its enemy.
class IEnemySensor {
public:
    virtual ~IEnemySensor() = default;
    virtual IUnit* Enemy() const = 0;  // nullptr: nobody
};

}  // namespace game
