#pragma once

namespace game {

class IUnit;

class IUnitDetectorArea {
public:
    virtual ~IUnitDetectorArea() = default;
    virtual void UnitEntered(IUnit* unit) = 0;
    virtual void UnitEscaped(IUnit* unit) = 0;
};

}  // namespace game
