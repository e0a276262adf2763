#pragma once

namespace game {

class IGameMetric;

/// Receives each metric that is written.
class IGameMetricConsumer {
public:
    virtual ~IGameMetricConsumer() = default;
    virtual void ConsumeMetric(const IGameMetric& gameMetric) = 0;
};

}  // namespace game
