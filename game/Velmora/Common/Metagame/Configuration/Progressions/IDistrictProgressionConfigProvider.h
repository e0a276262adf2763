/*
 * Abstracts the lookup of a district's progression config, which is only forward declared to keep
 * this header light.
 */
#pragma once
#include "game/Velmora/Common/Metagame/Core/Ids.h"

namespace game {

struct DistrictProgressionConfig;

class IDistrictProgressionConfigProvider {
public:
    virtual ~IDistrictProgressionConfigProvider() = default;
    virtual const DistrictProgressionConfig& Get(DistrictId districtId) const = 0;
};

}  // namespace game
