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
    virtual Event<>& OnComplete() = 0;  // one has come to its end by itself
    virtual bool IsPlaying() const = 0;
    /// Until it is over or cut off; a cancellation ends it quietly. nullptr: nothing happens.
    virtual Task<> PrepareAndPlayCutscene(Ref<ICutscene> cutscene, CancellationToken cancellationToken) = 0;
};

}  // namespace game
