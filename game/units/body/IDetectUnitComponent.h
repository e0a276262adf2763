#pragma once

namespace game {

class IUnit;

/// For things in the world that need to know who runs into them.
class IDetectUnitComponent {
public:
    virtual ~IDetectUnitComponent() = default;
    virtual void UnitDetected(IUnit* unit) = 0;
};

}  // namespace game
