#pragma once
#include "engine/loop/Coroutine.h"

namespace engine {

/// The lists of coroutines waiting for a phase of the frame.
struct FrameWaits {
    static void Add(CoroutineFrame& frame, const Wait& wait, bool isRoutine);
    /// Coroutines waiting for this result resume in the next update.
    static void NotifyLater(CoroutineResult& result);

    struct List;
    static void Run(List& list, std::uint64_t before);
    static bool IsDue(WaitNode& node);
};

}  // namespace engine
