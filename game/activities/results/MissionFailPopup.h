#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

class IConfigProviderService;
class IInputService;
struct IWindowProvider;

// Both are shown for some seconds, or until the player presses Submit: he may want to try again at once.

/// Shows what has failed, by a text's key, and why.
Task<> ShowMissionFailed(IWindowProvider* windowProvider, IConfigProviderService* configProviderService,
                         IInputService* inputService, const char* headline, FailMissionStageReason reason,
                         float seconds, CancellationToken token);
/// Shows that the hero was knocked out, without any other loss.
Task<> ShowKnockedOut(IWindowProvider* windowProvider, IInputService* inputService, CancellationToken token);

}  // namespace game
