#pragma once
#include <functional>

#include "engine/base/Ref.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IUnit;

struct AsyncTaskExtensions {
    /// For routines: ends when the task has ended, however it did.
    template <class T> static Routine WaitForTaskComplete(Task<T> task) {
        return WaitWhile([task] { return task.IsRunning(); });
    }
    /// Lets the unit fall, once a frame, for as long as it is true.
    static Task<> ApplyGravityUntil(Ref<IUnit> unit, std::function<bool()> applyUntil);

private:
    static Routine WaitWhile(std::function<bool()> holds);
};

}  // namespace game
