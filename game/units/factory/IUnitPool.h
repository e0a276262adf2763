#pragma once

namespace game {

class IUnit;

class IUnitPool {
public:
    virtual ~IUnitPool() = default;
    virtual IUnit* TryRetrieve(bool isPlayer) = 0;  // nullptr: none is free
    virtual void Return(IUnit* unit) = 0;
    virtual bool Contains(const IUnit* unit) const = 0;  // NPCs only
};

}  // namespace game
