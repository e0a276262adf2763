#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

class IConfigProviderService;
struct IWindowProvider;

/// Tells the player what was lost, by a term, and why, for so many seconds.
Task<> ShowMissionFailed(IWindowProvider* windowProvider, IConfigProviderService* configProviderService,
                         const char* headline, FailMissionStageReason reason, float seconds, CancellationToken token);

}  // namespace game
