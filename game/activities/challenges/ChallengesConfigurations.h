#pragma once
#include <span>
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/activities/missions/configurations/MissionConfig.h"
#include "game/common/MissionPoints.h"

namespace game {
using namespace engine;

class IChallengeConfigurationSet {
public:
    virtual ~IChallengeConfigurationSet() = default;
    virtual std::span<const MissionDatabaseEntry> GetAllChallenges() const = 0;
};
struct ChallengesConfigurations : IChallengeConfigurationSet, IMissionPointSetProvider {
    using Implemented = InterfaceList<IChallengeConfigurationSet, IMissionPointSetProvider>;
    std::span<const MissionDatabaseEntry> GetAllChallenges() const override { return challenges; }
    const MissionPositionsSetConfig& GetAllPositions() const override { return positions; }

    std::vector<MissionDatabaseEntry> challenges;
    MissionPositionsSetConfig positions;

    DESCRIBED(ChallengesConfigurations)
};

}  // namespace game
