#pragma once
#include <memory>
#include <vector>

#include "game/metagame/core/OutpostStatus.h"

namespace game {

class IContent;
class Outpost;
struct OutpostId;

/// The outposts that the player has found.
class IOutpostProgressService {
public:
    virtual ~IOutpostProgressService() = default;
    virtual const std::vector<std::shared_ptr<Outpost>>& ExploredOutposts() = 0;
    virtual bool TryExplore(OutpostId id, OutpostStatus beginStatus) = 0;  // false: already known, or no such outpost
    virtual void SetStatus(OutpostId id, OutpostStatus status) = 0;
    virtual std::shared_ptr<Outpost> Get(OutpostId id) = 0;  // nullptr: not explored
    virtual int GetCompletedOutpostAmount() = 0;             // how often one was cleared
    virtual void CompleteMission() = 0;
    virtual bool TryCollectReward(OutpostId id, std::vector<std::shared_ptr<IContent>>& reward) = 0;  // grants it
};
class IOutpostCheatsProgressService {
public:
    virtual ~IOutpostCheatsProgressService() = default;
    virtual void ExploreAll() = 0;
    virtual void ForgetAll() = 0;
};

}  // namespace game
