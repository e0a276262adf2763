#pragma once

namespace game {

class IGameMetric;

/// Something that has to happen a number of times.
class IGoal {
public:
    virtual ~IGoal() = default;
    virtual bool ConsumeMetric(const IGameMetric& metric) = 0;  // true if it counted
    virtual int Current() const = 0;                            // continues beyond the target
    virtual int Target() const = 0;
    virtual bool IsReached() const = 0;
};

}  // namespace game
