#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

class IConfigProviderService;
class IInputService;
struct IWindowProvider;

// Both stay for some seconds, or until the player presses Submit: he may want to try again at once.

/// Tells the player what was lost, by a term, and why.
Task<> ShowMissionFailed(IWindowProvider* windowProvider, IConfigProviderService* configProviderService,
                         IInputService* inputService, const char* headline, FailMissionStageReason reason,
                         float seconds, CancellationToken token);
/// He has died, and nothing is lost by it.
Task<> ShowKnockedOut(IWindowProvider* windowProvider, IInputService* inputService, CancellationToken token);

}  // namespace game
