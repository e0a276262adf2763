#pragma once
#include <functional>

#include "engine/base/Ref.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IUnit;

struct AsyncTaskExtensions {
    /// For routines: ends with the task, whatever its outcome.
    template <class T> static Routine WaitForTaskComplete(Task<T> task) {
        return WaitWhile([task] { return task.IsRunning(); });
    }
    /// Applies gravity to the unit every frame while the condition holds, despite the name.
    static Task<> ApplyGravityUntil(Ref<IUnit> unit, std::function<bool()> applyUntil);

private:
    static Routine WaitWhile(std::function<bool()> holds);
};

}  // namespace game
