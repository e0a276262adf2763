#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/loop/Task.h"
#include "game/common/Ids.h"
#include "game/metagame/core/OutpostStatus.h"

namespace game {
using namespace engine;

class IContent;

class IOutpostsService {
public:
    virtual ~IOutpostsService() = default;
    virtual Event<>& OnRewardReady() = 0;
    virtual Event<const OutpostId&>& OnOutpostAttacked() = 0;
    virtual Event<const OutpostId&, OutpostStatus>& OnOutpostChangeState() = 0;
    virtual bool HasNotCollectedReward() const = 0;
    virtual void SetVisibility(bool isVisible) = 0;
    virtual Task<> StartAsync() = 0;
    virtual Task<> StopAndClearAsync() = 0;
    virtual bool TryCapture() = 0;
    virtual void StopAll() = 0;
    virtual void RefreshAll() = 0;
    virtual bool TryCollectRewards(std::vector<std::shared_ptr<IContent>>& reward) = 0;
    virtual bool IsOutpostCaptured(const std::string& outpostId) const = 0;  // held by enemies; can be cleared
};
class IOutpostsCheatsService {
public:
    virtual ~IOutpostsCheatsService() = default;
    virtual Task<> ExploreAllAsync() = 0;
    virtual Task<> ForgetAllAsync() = 0;
};
class IOutpostsExploreService {
public:
    virtual ~IOutpostsExploreService() = default;
    virtual Event<>& OnOutpostExplored() = 0;
    virtual Task<bool> TryExploreAsync(std::vector<OutpostId> ids) = 0;
    virtual Task<bool> TryExploreAsync(std::vector<OutpostId> ids, OutpostStatus status) = 0;
};

}  // namespace game
