#pragma once

namespace game {

class ISimplifyCalculationHandler {
public:
    virtual ~ISimplifyCalculationHandler() = default;
    virtual void SetSimplificationLevel(int level) = 0;  // 0: full detail, to 4
};

}  // namespace game
