#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Event.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/common/KindRegistry.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

/// One way of losing a stage.
class IFailMissionStageListenerConfig {
public:
    virtual ~IFailMissionStageListenerConfig() = default;
};

/// Watches a running stage for one way of losing it.
class IFailMissionStageListener {
public:
    virtual ~IFailMissionStageListener() = default;
    virtual Event<>& OnFailStateChanged() = 0;
    virtual bool IsPossibleContinue() const = 0;  // after this failure
    virtual bool IsFailed() const = 0;
    virtual std::vector<FailMissionStageReason> GetFailReasons() const = 0;
    virtual Task<bool> OnStageContinueResponseAsync(CancellationToken cancellationToken) = 0;  // true: play it again
    virtual void StartCheckFailStatus() = 0;
    virtual void StopCheckFailStatus() = 0;  // may be called twice
};

class IFailMissionStageListenerFactory {
public:
    using Configs = std::span<const std::unique_ptr<IFailMissionStageListenerConfig>>;

    virtual ~IFailMissionStageListenerFactory() = default;
    virtual std::shared_ptr<IFailMissionStageListener> Create(Configs configs) = 0;  // a single one for all of them
};

/// In each listener's source file:
///   static const FailStageListeners::Kind<RoosterDeathFailStageListenerConfig, RoosterDeathFailStageListener> s_kind;
/// The listener's constructor takes the configuration, which it copies, then services.
using FailStageListeners = KindRegistry<IFailMissionStageListenerConfig, IFailMissionStageListener>;

}  // namespace game
