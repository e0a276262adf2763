/*
 * Keeps one flag, being in the safe house or not, as a reactive property that starts as false.
 * Readers get it through a read-only view, and SetInSafeHouse is the way to change it.
 */
#include "engine/container/Implements.h"
#include "game/activities/safehouse/ISafeHouseService.h"
#include "game/common/Binding.h"

namespace game {
namespace {

class SafeHouseStatusStorage final : public Implements<ISafeHouseStatusStorage> {
public:
    IReadOnlyReactiveProperty<bool>& IsInSafeHouse() override { return _isInSafeHouse; }
    void SetInSafeHouse(bool isInSafeHouse) override { _isInSafeHouse.SetValue(isInSafeHouse); }

private:
    ReactiveProperty<bool> _isInSafeHouse{false};
};

}  // namespace

BINDING(SafeHouseStatusStorage) { builder.BindInterfacesTo<SafeHouseStatusStorage>(); }

}  // namespace game
