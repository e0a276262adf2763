/*
 * Gives the progression config for a district id, as a reference that the caller does not own.
 */
#pragma once
#include "game/common/Ids.h"

namespace game {

struct DistrictProgressionConfig;

class IDistrictProgressionConfigProvider {
public:
    virtual ~IDistrictProgressionConfigProvider() = default;
    virtual const DistrictProgressionConfig& Get(DistrictId districtId) const = 0;
};

}  // namespace game
