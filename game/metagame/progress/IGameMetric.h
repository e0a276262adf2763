#pragma once
#include <string>

#include "game/common/Ids.h"

namespace game {

/// Something that counters and goals count: a mission completed, an enemy killed.
class IGameMetric {
public:
    virtual ~IGameMetric() = default;
    virtual std::string ToText() const = 0;  // for the log
};
/// A metric of something that happened in a district.
class IDistrictGameMetric : public IGameMetric {
public:
    explicit IDistrictGameMetric(game::DistrictId districtId) : DistrictId(districtId) {}

    const game::DistrictId DistrictId;
};

}  // namespace game
