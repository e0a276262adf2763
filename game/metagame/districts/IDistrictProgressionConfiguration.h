/*
 * Extends the general progression service with one district-specific query, the data needed to
 * draw that district's progression.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/districts/IProgressionConfiguration.h"

namespace game {

class IDistrictProgressionViewInfo;

class IDistrictProgressionConfiguration : public Extends<IProgressionConfiguration> {
public:
    virtual const IDistrictProgressionViewInfo& GetViewInfo(DistrictId districtId) const = 0;
};

}  // namespace game
