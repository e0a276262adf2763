#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

class IConfigProviderService;
class IInputService;
struct IWindowProvider;

// Both stay for some seconds, or until the player presses Submit to try again at once.

/// Shows what was lost (`headline` is a term) and why.
Task<> ShowMissionFailed(IWindowProvider* windowProvider, IConfigProviderService* configProviderService,
                         IInputService* inputService, const char* headline, FailMissionStageReason reason,
                         float seconds, CancellationToken token);
/// Shown when he died without losing anything else.
Task<> ShowKnockedOut(IWindowProvider* windowProvider, IInputService* inputService, CancellationToken token);

}  // namespace game
