#pragma once
#include "game/common/MissionPoints.h"

namespace game {

/// The named places of one mission.
class MissionPointProvider final : public IMissionPointProvider {
public:
    explicit MissionPointProvider(const MissionPositionsSetConfig* points);  // owned by an asset
    const MissionPointConfig& Get(const MissionPointId& id) const override;
    const MissionPointConfig& Get(std::string_view id) const override { return Get(MissionPointId(id)); }

private:
    const MissionPositionsSetConfig& _points;
};

}  // namespace game
