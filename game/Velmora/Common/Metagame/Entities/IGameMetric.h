#pragma once

namespace game {

/// Something that counters and goals count: a mission completed, an enemy killed.
class IGameMetric {
public:
    virtual ~IGameMetric() = default;
};

}  // namespace game
