#pragma once
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class ICutscene;

class ICutsceneManager {
public:
    virtual ~ICutsceneManager() = default;
    virtual Event<>& OnComplete() = 0;  // one has ended by itself
    virtual bool IsPlaying() const = 0;
    /// Waits until it is over or interrupted; cancelling ends it without an error. Does nothing for nullptr.
    virtual Task<> PrepareAndPlayCutscene(Ref<ICutscene> cutscene, CancellationToken cancellationToken) = 0;
};

}  // namespace game
