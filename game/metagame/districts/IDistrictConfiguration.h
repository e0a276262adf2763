/*
 * Gives read-only access to the districts, either one by id or the ids of all of them.
 */
#pragma once
#include <vector>

#include "game/common/Ids.h"

namespace game {

class IDistrictInfo;

class IDistrictConfiguration {
public:
    virtual ~IDistrictConfiguration() = default;
    virtual const IDistrictInfo& GetDistrictInfo(DistrictId districtId) const = 0;
    virtual std::vector<DistrictId> GetAllDistrictIds() const = 0;
};

}  // namespace game
