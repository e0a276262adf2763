#include "game/units/movement/AsyncTaskExtensions.h"

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"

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
