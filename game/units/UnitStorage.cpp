#include "game/units/UnitStorage.h"

#include <vector>

#include "engine/base/Ref.h"
#include "engine/loop/FrameLoop.h"
#include "game/units/IUnit.h"

namespace game {

namespace {

std::vector<Ref<IUnit>> s_units;
const ResetHook s_forget{[] { s_units.clear(); }};

}  // namespace

void UnitStorage::Register(IUnit* unit) {
    unit->SetId(static_cast<int>(s_units.size()));
    s_units.emplace_back(unit);
}

IUnit* UnitStorage::Get(int id) {
    bool isKnown = id >= 0 && id < static_cast<int>(s_units.size());
    return isKnown ? s_units[static_cast<std::size_t>(id)].Get() : nullptr;
}
std::vector<IUnit*> UnitStorage::All() {
    std::vector<IUnit*> all;
    for (const Ref<IUnit>& unit : s_units) {
        if (unit) all.push_back(unit.Get());
    }
    return all;
}

}  // namespace game
