#pragma once
#include <cstdint>
#include <string>

#include "game/common/statistics/EventData.h"

namespace game {
using namespace engine;

class IAnalyticProvider {
public:
    virtual ~IAnalyticProvider() = default;
    virtual std::int64_t TotalGameTime() const = 0;  // milliseconds
    virtual EventData GetDefaultStatistic() const = 0;
};
class IProductEventFilter {
public:
    virtual ~IProductEventFilter() = default;
    virtual bool IsExcluded(const std::string& eventName) const = 0;
};

}  // namespace game
