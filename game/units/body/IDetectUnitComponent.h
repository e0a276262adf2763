#pragma once

namespace game {

class IUnit;

/// On something in the world that wants to know who runs into it.
class IDetectUnitComponent {
public:
    virtual ~IDetectUnitComponent() = default;
    virtual void UnitDetected(IUnit* unit) = 0;
};

}  // namespace game
