#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

class IConfigProviderService;
struct IWindowProvider;

/// Tells the player why a mission was lost, for so many seconds.
Task<> ShowMissionFailed(IWindowProvider* windowProvider, IConfigProviderService* configProviderService,
                         FailMissionStageReason reason, float seconds, CancellationToken token);

}  // namespace game
