#include "game/Utility/AsyncTaskExtensions.h"

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/IUnit.h"

namespace game {

Routine AsyncTaskExtensions::WaitWhile(std::function<bool()> holds) {
    while (holds()) co_await NextFrame{};
}

Task<> AsyncTaskExtensions::ApplyGravityUntil(Ref<IUnit> unit, std::function<bool()> applyUntil) {
    while (unit && applyUntil()) {
        unit->Body()->ApplyGravity(Clock::Delta());
        co_await NextUpdate{};
    }
}

}  // namespace game
