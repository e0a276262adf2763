#pragma once
#include "engine/loop/Coroutine.h"

namespace engine {

/// The lists of those that wait for a phase of the frame.
struct FrameWaits {
    static void Add(CoroutineFrame& frame, const Wait& wait, bool isRoutine);
    /// Coroutines that wait for this result go on in the next update.
    static void TellLater(CoroutineResult& result);

    struct List;
    static void Run(List& list, std::uint64_t before);
    static bool IsDue(WaitNode& node);
};

}  // namespace engine
