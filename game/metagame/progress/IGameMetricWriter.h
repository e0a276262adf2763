/*
 * The sending side of metrics: callers hand over one at a time.
 */
#pragma once

namespace game {

class IGameMetric;

class IGameMetricWriter {
public:
    virtual ~IGameMetricWriter() = default;
    virtual void WriteMetric(const IGameMetric& gameMetric) = 0;
};

}  // namespace game
